// For testers: changes the game's clock and the server's together, to test things that depend on the time.
#pragma once

#include "client/utils/data/single_execution_gate.h"
#include "platform/async/task.h"
#include "platform/core/date_time.h"

namespace engine {
struct ApiClientSettings;
}

namespace platform {
class IWebClient;
}

namespace client {

class ClientTimeProvider;
class EngineHost;
class ILoadingScreen;
class IMetaEngineBridge;

class TimeTravel {
 public:
  struct Needs {
    ClientTimeProvider& Clock;
    platform::IWebClient& Web;
    const engine::ApiClientSettings& Server;
    IMetaEngineBridge& MetaBridge;
    EngineHost& Engine;
    ILoadingScreen& LoadingScreen;
  };
  explicit TimeTravel(const Needs& needs) : _needs(needs) {}

  // The offset is relative to the device's clock and not to the present offset. If the server refuses it, that is
  // logged and nothing changes.
  platform::Task<> SetLocalAndRemoteServerOffset(platform::TimeSpan offset);
  // Lets the engine apply the new time to the player, and shows the result.
  platform::Task<> SyncPlayerState();

 private:
  platform::Task<bool> RequestToChangeTimeOnRemote(int hours, int minutes);

  const Needs _needs;
  SingleExecutionGate _gate;
};

}  // namespace client
