// The time on a server, because the device's clock may be wrong, and two checks for a connection. It asks the server at
// the start, after every pause and after the device's clock was set, and then counts on. If that fails, it tries ten
// more times in the background. Failures aren't logged.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "platform/async/task.h"
#include "platform/core/date_time.h"
#include "platform/reactive/observable.h"

namespace platform {
class IWebClient;
}

namespace client {

// When the game began, according to the device's clock and to how long the game has run. So it changes if that clock is
// set, or if the game has slept.
platform::DateTime BeginningByDeviceClock();

class WWWUtil {
 public:
  // Reads the "date" header of the server's answer.
  static platform::Task<std::optional<platform::DateTime>> GetUtcTimeFromTimeServer(
      platform::Ptr<platform::IWebClient> web, std::string address);
  static platform::Task<std::optional<std::string>> LoadTextFromWeb(platform::Ptr<platform::IWebClient> web,
                                                                    std::string uri);
};

class RemoteTime {
 public:
  // To be called once, when the first scene has loaded. The client must exist until the application has ended. Sends
  // nothing if there is no address, or while the network isn't available.
  static void Init(platform::IWebClient& web, std::string remoteTimeServer,
                   std::function<bool()> isReachable = nullptr);

  static bool HasServer();
  // In UTC, minus ten seconds to be safe. Absent before the server's first answer, during retries, and until the server
  // has answered again after a pause or a change of the device's clock.
  static std::optional<platform::DateTime> GetCachedRemoteTime();
  static platform::Observable<> OnGetCurrentRemoteTimeSuccess();

  // Waits for retries that are under way. That can take a minute.
  static platform::Task<bool> HasInternetConnection();
  // Uses the same result for a minute.
  static platform::Task<bool> HasInternetConnectionFast();
};

}  // namespace client
