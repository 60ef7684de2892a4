// The time according to a server, for when the device's clock cannot be trusted, and two checks for a connection. It
// asks at the start and after every resume, and counts on from the answer; after a failure it tries ten more times in
// the background. Failures are silent.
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

class WWWUtil {
 public:
  // From the "date" header of the address's answer.
  static platform::Task<std::optional<platform::DateTime>> GetUtcTimeFromTimeServer(
      platform::Ptr<platform::IWebClient> web, std::string address);
  static platform::Task<std::optional<std::string>> LoadTextFromWeb(platform::Ptr<platform::IWebClient> web,
                                                                    std::string uri);
};

class RemoteTime {
 public:
  // Once, when the first scene has loaded. The client must last until the application has ended. Without an address, or
  // while the network is said to be out of reach, nothing is sent.
  static void Init(platform::IWebClient& web, std::string remoteTimeServer,
                   std::function<bool()> isReachable = nullptr);

  static bool HasServer();
  // UTC, and ten seconds behind to be safe. Absent until the server has answered, after a pause, and while retrying.
  static std::optional<platform::DateTime> GetCachedRemoteTime();
  static platform::Observable<> OnGetCurrentRemoteTimeSuccess();

  // Waits for retries that are under way, which can take a minute.
  static platform::Task<bool> HasInternetConnection();
  // Its answer is reused for a minute.
  static platform::Task<bool> HasInternetConnectionFast();
};

}  // namespace client
