// The engine inside the game: its container, with the device's store, clock, ids, log and network in place of the
// defaults. It stops when the application's scope closes, which cancels whatever waits for a server; from then on,
// asking for it throws ScopeClosed.
//
// Screens don't use it, but the bridges.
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
  // Takes from the scope what the engine needs of the client.
  explicit EngineHost(platform::Scope& global);
  ~EngineHost() override;
  void Dispose() override;

  // Opens the API, or throws an AssetError that lists what the engine finds wrong, file by file.
  void LoadData(engine::ContentFolder& content);

  engine::IGameContainer& Container();
  engine::GameApi& GameApi();
  PlayerPrefsGameAccess& Store();

  // What the engine's work in the background has left for the client; absent when there is none of that type.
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
