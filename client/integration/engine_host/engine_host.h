// Owns the engine. Creates its container with the device's store, clock, ids, log and network. The engine stops when
// the application's scope closes. That cancels requests that wait for a server, and from then on Container() throws
// ScopeClosed.
//
// Screens must not use this class, but the bridges.
#pragma once

#include <memory>

#include "engine/foundations/game_container.h"
#include "engine/meta/online/client_message_queue.h"

namespace engine {
class GameApi;
struct ContentFolder;
}  // namespace engine

namespace platform {
class Scope;
}

namespace client {

class PlayerPrefsGameAccess;

class EngineHost final : public platform::IDisposable {
 public:
  // Takes the services that the engine needs from the scope.
  explicit EngineHost(platform::Scope& global);
  ~EngineHost() override;
  void Dispose() override;

  // Starts the engine's API with this content. If the engine finds errors, throws an AssetError that lists them by
  // file.
  void LoadData(engine::ContentFolder& content);

  engine::IGameContainer& Container();
  engine::GameApi& GameApi();
  PlayerPrefsGameAccess& Store();

  // Returns the next message from the engine's background work. Absent if there is none of this type.
  template <class TMessage>
  platform::Ref<TMessage> PeekEngineNextMessage() {
    return Container().GetInstance<engine::ClientMessageQueueService>().PeekNextMessage<TMessage>();
  }
  template <class TMessage>
  platform::Ref<TMessage> PopEngineNextMessage() {
    return Container().GetInstance<engine::ClientMessageQueueService>().PopNextMessage<TMessage>();
  }

 private:
  std::unique_ptr<engine::DefaultGameContainer> _gameContainer;
  std::unique_ptr<engine::GameApi> _gameApi;
};

}  // namespace client
