// What strangers have wagered that the player can't pay a stage. The engine hands it over, and forgets the wager,
// before the stage's end is shown.
#pragma once

#include <cstdint>
#include <map>

#include "client/integration/rewards/client_rewards.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class GameDataController;

class Wagers final : public platform::IInitializable, public platform::IDisposable {
 public:
  Wagers(const GameDataController& gameData, const engine::GameContextProvider& contexts, IMetaEngineBridge& metaEngine,
         const VarnholdResourceProvider& resourceProvider)
      : _gameData(gameData), _contexts(contexts), _metaEngine(metaEngine), _resourceProvider(resourceProvider) {}
  void Initialize() override;
  void Dispose() override { _watching.Dispose(); }

  // Stages count from 1.
  ClientRewards WonIn(std::int32_t stage) const;

 private:
  void Note();

  const GameDataController& _gameData;
  const engine::GameContextProvider& _contexts;
  IMetaEngineBridge& _metaEngine;
  const VarnholdResourceProvider& _resourceProvider;
  platform::Subscription _watching;
  std::map<std::int32_t, ClientRewards> _byStage;
};

}  // namespace client
