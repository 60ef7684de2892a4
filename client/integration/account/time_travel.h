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
  TimeTravel(ClientTimeProvider& timeProvider, platform::IWebClient& web, const engine::ApiClientSettings& server,
             IMetaEngineBridge& metaEngineBridge, EngineHost& engine, ILoadingScreen& loadingScreen)
      : _timeProvider(timeProvider),
        _web(web),
        _server(server),
        _metaEngineBridge(metaEngineBridge),
        _engine(engine),
        _loadingScreen(loadingScreen) {}

  // The offset is relative to the device's clock and not to the present offset. If the server refuses it, that is
  // logged and nothing changes.
  platform::Task<> SetLocalAndRemoteServerOffset(platform::TimeSpan offset);
  // Lets the engine apply the new time to the player, and shows the result.
  platform::Task<> SyncPlayerState();

 private:
  platform::Task<bool> RequestToChangeTimeOnRemote(int hours, int minutes);

  ClientTimeProvider& _timeProvider;
  platform::IWebClient& _web;
  const engine::ApiClientSettings& _server;
  IMetaEngineBridge& _metaEngineBridge;
  EngineHost& _engine;
  ILoadingScreen& _loadingScreen;
  SingleExecutionGate _gate;
};

}  // namespace client
