// Accounts that sign in under the ids that they were given.
#pragma once

#include "platform/services/sign_in.h"
#include "sandbox/services/journal.h"
#include "sandbox/services/sheet.h"

namespace sandbox {

class SimulatedGameService : public platform::IPlatformGameService {
 public:
  explicit SimulatedGameService(Journal& journal) : _journal(journal) {}

  // Without one the device has no such service.
  std::optional<std::string> AccountId;

  bool IsAvailable() const override { return AccountId.has_value(); }
  void Authenticate() override {
    _journal.Write("Authenticate", {});
    AuthStatusChanged.SafeInvoke({platform::LocalPlayerAuthStatus::Authenticated, AccountId.value()});
  }

 private:
  Journal& _journal;
};

class SimulatedSocialNetwork : public platform::ISocialNetwork {
 public:
  explicit SimulatedSocialNetwork(Journal& journal) : _journal(journal) {}

  platform::SocialLoginResult NextResult{.UserId = "simulated-social-account"};
  bool AsksFirst = false;  // on a sheet

  platform::Task<platform::SocialLoginResult> LogInWithReadPermissions(
      std::span<const std::string_view> permissions) override {
    std::string asked;
    for (const std::string_view permission : permissions) asked.append(asked.empty() ? "" : ",").append(permission);
    _journal.Write("LogInWithReadPermissions", {{"permissions", asked}});
    if (!AsksFirst) co_return NextResult;
    Sheet sheet("Simulated sign-in", "Continue with this account?", {"Agree", "Cancel"});
    sheet.SetDetail("No network is contacted.");
    co_return co_await sheet.Choice() == 0 ? NextResult : platform::SocialLoginResult();
  }

 private:
  Journal& _journal;
};

}  // namespace sandbox
