#include "client/screens/quests/harvest.h"

#include "client/contracts/screens/chests.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/contracts/screens/rewards.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/quests/daily_bonus.h"
#include "client/utils/async/pause.h"

namespace client {

using platform::Task;

std::int32_t Harvest::Count() const {
  return _gift.ClaimAmount().Value() + _prizes.Count() +
         static_cast<std::int32_t>(ChestsInStock(_playerData, _shop).Amount);
}

Task<> Harvest::Collect() const {
  if (_gift.HasClaimableDailyGift().Value()) co_await UnlessClosed(ShowDailyReward(_scenes));
  if (_gift.HasClaimableDailyGift().Value()) co_return;
  // A few have their moment each, and many share one.
  const bool areMany = Count() > 2;
  co_await ClaimPrizes();
  co_await UnlessClosed(areMany ? OpenAllChests(_scenes) : OpenChestsInTurn(_scenes));
  co_await ClaimPrizes();  // for the chests that were opened
}

Task<> Harvest::ClaimPrizes() const {
  EarnedPrizes::HeldCounters counters;
  ClientRewards prizes = Aggregate(co_await _prizes.ClaimAll(counters));
  // Chests open by themselves.
  std::erase_if(prizes, [](const ClientRewardData& prize) { return prize.ChestId.has_value(); });
  if (!prizes.empty()) co_await UnlessClosed(ShowGenericRewardDisplayPopup(_scenes, std::move(prizes)));
}

}  // namespace client
