// Functions of a phone that a desktop doesn't have, or that the game shouldn't use there. All calls are written to a
// journal.
#pragma once

#include "platform/async/application.h"
#include "platform/async/lifetime.h"
#include "platform/services/app_review.h"
#include "platform/services/haptics.h"
#include "platform/services/link_opener.h"
#include "platform/services/sharing.h"
#include "sandbox/services/journal.h"
#include "sandbox/services/sheet.h"

namespace sandbox {

class SimulatedLinkOpener : public platform::ILinkOpener {
 public:
  explicit SimulatedLinkOpener(Journal& journal) : _journal(journal) {}

  void Open(std::string_view link) override {
    _journal.Write("Open", {{"link", link}});
    // The sheet belongs to the application, because the page with the link may close at once.
    const platform::Lifetime::Entered application(platform::Application::GetLifetime());
    Show(std::string(link.substr(0, link.find('?')))).Forget();  // without the text of a mail
  }

 private:
  static platform::Task<> Show(std::string address) {
    Sheet sheet("Simulated link", std::move(address), {"Back to the game"});
    sheet.SetDetail("A phone would open this address.");
    co_await sheet.Choice();
  }

  Journal& _journal;
};

class SimulatedSharing : public platform::ISharing {
 public:
  explicit SimulatedSharing(Journal& journal) : _journal(journal) {}

  void CopyToClipboard(std::string_view text) override { _journal.Write("CopyToClipboard", {{"text", text}}); }
  void Share(std::string_view text) override { _journal.Write("Share", {{"text", text}}); }

 private:
  Journal& _journal;
};

class SimulatedAppReview : public platform::IAppReview {
 public:
  explicit SimulatedAppReview(Journal& journal) : _journal(journal) {}

  void RequestReview() override { _journal.Write("RequestReview", {}); }

 private:
  Journal& _journal;
};

class SimulatedHaptics : public platform::IHaptics {
 public:
  explicit SimulatedHaptics(Journal& journal) : _journal(journal) {}

  platform::HapticsKind SimulatedKind = platform::HapticsKind::Pulses;

  platform::HapticsKind Kind() const override { return SimulatedKind; }
  void Impact(platform::ImpactStrength strength) override {
    constexpr std::string_view Names[] = {"Light", "Medium", "Heavy"};
    _journal.Write("Impact", {{"strength", Names[static_cast<int>(strength)]}});
  }
  void Pulse(int milliseconds, int amplitude) override {
    _journal.Write("Pulse", {{"milliseconds", std::to_string(milliseconds)}, {"amplitude", std::to_string(amplitude)}});
  }

 private:
  Journal& _journal;
};

}  // namespace sandbox
