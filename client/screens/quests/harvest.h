// All that waits for the player ashore, at one tap: what they have earned, and the chests that they own. Counted here,
// it is the same number wherever it is offered.
#pragma once

#include <cstdint>

#include "platform/async/task.h"

namespace client {

class EarnedPrizes;
class PlayerDataController;
class ScenesController;
class ShopContext;

class Harvest {
 public:
  Harvest(const EarnedPrizes& prizes, const PlayerDataController& playerData, const ShopContext& shop,
          ScenesController& scenes)
      : _prizes(prizes), _playerData(playerData), _shop(shop), _scenes(scenes) {}

  std::int32_t Count() const;
  // Prizes, and then chests, of which they may have brought some. Ends when all has been seen.
  platform::Task<> Collect() const;

 private:
  platform::Task<> ClaimPrizes() const;

  const EarnedPrizes& _prizes;
  const PlayerDataController& _playerData;
  const ShopContext& _shop;
  ScenesController& _scenes;
};

}  // namespace client
