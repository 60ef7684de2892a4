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

namespace {
Task<> OpenChest(ScenesController& scenes, platform::Guid chest) {
  co_await ShowGatchaScene(scenes, chest, /*onlyIfHasFree=*/true);
}
}  // namespace

std::int32_t Harvest::Count() const {
  return _gift.ClaimAmount().Value() + _prizes.Count() +
         static_cast<std::int32_t>(ChestsInStock(_playerData, _shop).Amount);
}

Task<> Harvest::Collect() const {
  std::optional<ClientRewardData> gift;
  if (_gift.HasClaimableDailyGift().Value()) {
    gift = co_await TakeDailyReward(_scenes, Count());
    if (_gift.HasClaimableDailyGift().Value()) co_return;
  }
  if (gift && gift->ChestId) {
    co_await UnlessClosed(OpenChest(_scenes, *gift->ChestId));
    gift.reset();
  }
  EarnedPrizes::HeldCounters counters;
  ClientRewards given = Aggregate(co_await _prizes.ClaimAll(counters));
  if (gift) given.insert(given.begin(), *gift);

  const ChestStock chests = ChestsInStock(_playerData, _shop);
  if (given.empty() && chests.Amount <= 2) co_return co_await UnlessClosed(OpenChestsInTurn(_scenes));  // a moment each
  std::erase_if(given, [](const ClientRewardData& prize) { return prize.ChestId.has_value(); });  // they are in stock
  if (chests.Amount > chests.Treasures) {
    co_await UnlessClosed(OpenChestsWith(_scenes, std::move(given)));
  } else if (!given.empty()) {
    co_await UnlessClosed(ShowGenericRewardDisplayPopup(_scenes, given));
  }
  // What was fought for isn't emptied among the others.
  if (chests.Treasures > 0) co_await UnlessClosed(OpenChestsInTurn(_scenes));
}

}  // namespace client
