// Lets the player report a bug. Also reports the exceptions of tasks for which no code waits.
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

  // Sends a report, and opens a mail to support with the report's id. `sender` is the place of the button, such as
  // "Menu UI".
  platform::Task<> SendUserReport(std::string sender);
  // The data that a report would contain now. Empty if there is no player.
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
