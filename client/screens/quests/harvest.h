// All that waits for the player ashore, at one tap: the day's gift, what they have earned, and the chests that they
// own. Counted here, it is the same number wherever it is offered.
#pragma once

#include <cstdint>

#include "client/screens/quests/earned_prizes.h"
#include "client/state/quests/daily_bonus.h"
#include "platform/async/task.h"

namespace client {

class ShopContext;

class Harvest {
 public:
  Harvest(const DailyBonusClientModel& gift, const EarnedPrizes& prizes, const PlayerDataController& playerData,
          const ShopContext& shop, const VarnholdResourceProvider& content, ScenesController& scenes)
      : _gift(gift), _prizes(prizes), _playerData(playerData), _shop(shop), _content(content), _scenes(scenes) {}

  std::int32_t Count() const;
  // On one page, whatever it is: chests open together, and what isn't theirs rises with their finds. Ends when all has
  // been seen, and gives what it was. Money alone has no page if it `isListed` afterwards.
  platform::Task<ClientRewards> Collect(bool isListed = false) const;

 private:
  platform::Task<ClientRewards> Claim(EarnedPrizes::HeldCounters& counters) const;

  const DailyBonusClientModel& _gift;
  const EarnedPrizes& _prizes;
  const PlayerDataController& _playerData;
  const ShopContext& _shop;
  const VarnholdResourceProvider& _content;
  ScenesController& _scenes;
};

}  // namespace client
