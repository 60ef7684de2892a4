// Simulated accounts, which sign in with the ids that they are given.
#pragma once

#include "platform/device/preferences.h"
#include "platform/services/sign_in.h"
#include "sandbox/services/journal.h"
#include "sandbox/services/sheet.h"

namespace sandbox {

class SimulatedGameService : public platform::IPlatformGameService {
 public:
  explicit SimulatedGameService(Journal& journal) : _journal(journal) {}

  // If it is absent, the device has no such service.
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

  // After this, the session is stored in that file and kept when the game ends.
  void KeepSessionIn(std::string file) { _session.Open(std::move(file)); }

  platform::SocialLoginResult NextResult{.UserId = "simulated-social-account"};
  bool AsksFirst = false;  // with a sheet; each name that is typed there is a separate account

  platform::Task<platform::SocialLoginResult> LogInWithReadPermissions(
      std::span<const std::string_view> permissions) override {
    std::string asked;
    for (const std::string_view permission : permissions) asked.append(asked.empty() ? "" : ",").append(permission);
    _journal.Write("LogInWithReadPermissions", {{"permissions", asked}});
    if (!AsksFirst) co_return Remember(NextResult);
    Sheet sheet("Simulated sign-in", "Who is signing in?", {"Agree", "Cancel"});
    sheet.SetDetail("The same name is the same account. No network is contacted.");
    sheet.AskFor("Your name");
    if (co_await sheet.Choice() != 0) co_return platform::SocialLoginResult();
    platform::SocialLoginResult result = NextResult;
    if (result.UserId && !sheet.Typed().empty()) *result.UserId += "-" + sheet.Typed();
    co_return Remember(result);
  }
  platform::Task<platform::SocialLoginResult> RetrieveLoginStatus() override {
    if (!_session.HasKey(UserKey)) co_return platform::SocialLoginResult{.Error = NextResult.Error};
    co_return platform::SocialLoginResult{.UserId = _session.GetString(UserKey)};
  }
  void ActivateApp() override { _journal.Write("ActivateApp", {}); }
  void LogOut() override {
    _journal.Write("LogOut", {});
    _session.DeleteKey(UserKey);
    _session.Save();
  }

 private:
  static constexpr const char* UserKey = "user";

  platform::SocialLoginResult Remember(platform::SocialLoginResult result) {
    if (result.UserId) _session.SetString(platform::OfDevice(UserKey), *result.UserId);
    _session.Save();
    return result;
  }

  Journal& _journal;
  platform::Preferences _session;
};

}  // namespace sandbox
