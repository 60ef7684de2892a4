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
  struct Needs {
    ICrashReportController& CrashReports;
    PlayerIdentity& Identity;
    ILoadingScreen& LoadingScreen;
    platform::ILinkOpener& Links;
    const ServiceSettings& Settings;
  };
  explicit UserReportController(const Needs& needs);
  void Initialize() override;
  void Dispose() override;

  // Sends a report, and opens a mail to support with the report's id. `sender` is the place of the button, such as
  // "Menu UI".
  platform::Task<> SendUserReport(std::string sender);
  // The data that a report would contain now. Empty if there is no player.
  std::string GetExtraDataForSave(platform::TimeSpan saveTimeOffset = {});

 private:
  const Needs _needs;
  platform::UnobservedTaskHandler _formerHandler;
};

}  // namespace client
