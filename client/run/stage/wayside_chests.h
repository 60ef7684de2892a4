// The chests that every run brings, whatever the player's record. They stand on the map and on the run's last page.
#pragma once

#include <cstdint>

#include "client/integration/rewards/client_rewards.h"

namespace client {

class GameDataController;

class WaysideChests {
 public:
  WaysideChests(const GameDataController& gameData, IMetaEngineBridge& metaEngine,
                const VarnholdResourceProvider& resourceProvider)
      : _gameData(gameData), _metaEngine(metaEngine), _resourceProvider(resourceProvider) {}

  // Stages count from 1. Whoever reaches that one has them.
  ClientRewards At(std::int32_t stage) const;
  // All that wait there, with those that the hero has yet to earn by getting so far.
  ClientRewards Ahead(std::int32_t stage) const;

 private:
  const GameDataController& _gameData;
  IMetaEngineBridge& _metaEngine;
  const VarnholdResourceProvider& _resourceProvider;
};

}  // namespace client
