// The player's way to report a bug, and the end of the line for failures that no task's owner has asked about.
#pragma once

#include <string>

#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/date_time.h"

namespace platform {
class ILinkOpener;
}

namespace client {

class ICrashReportController;
class ILoadingScreen;
class PlayerIdentity;
struct ServiceSettings;

class UserReportController final : public platform::IInitializable, public platform::IDisposable {
 public:
  UserReportController(ICrashReportController& crashReportController, PlayerIdentity& playerIdentity,
                       ILoadingScreen& loadingScreen, platform::ILinkOpener& linkOpener,
                       const ServiceSettings& settings);
  void Initialize() override;
  void Dispose() override;

  // Files a report, and opens a mail to support that names it. `sender` says where the button is: "Menu UI".
  platform::Task<> SendUserReport(std::string sender);
  // What is stored now, as a report would carry it; empty without a player.
  std::string GetExtraDataForSave(platform::TimeSpan saveTimeOffset = {});

 private:
  ICrashReportController& _crashReportController;
  PlayerIdentity& _playerIdentity;
  ILoadingScreen& _loadingScreen;
  platform::ILinkOpener& _linkOpener;
  const ServiceSettings& _settings;
  platform::UnobservedTaskHandler _formerHandler;
};

}  // namespace client
