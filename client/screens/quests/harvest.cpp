#include "client/screens/quests/harvest.h"

#include "client/contracts/screens/chests.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/contracts/screens/rewards.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/state/chests/chest_stock.h"
#include "client/utils/async/pause.h"

namespace client {

using platform::Task;

std::int32_t Harvest::Count() const {
  return _gift.ClaimAmount().Value() + _prizes.Count() +
         static_cast<std::int32_t>(ChestsInStock(_playerData, _shop).Amount);
}

Task<> Harvest::Collect() const {
  const bool isVisit = IsVisit();
  std::optional<ClientRewardData> gift;
  if (isVisit) {
    gift = co_await TakeDailyReward(_scenes);
    if (IsVisit()) co_return;
    // What a week has led up to is no line among others.
    if (gift && gift->TypeId && _content.GetEquipment(*gift->TypeId)->Rarity() == engine::RarityType::Legendary)
      co_await UnlessClosed(ShowGenericRewardDisplayPopup(_scenes, {*std::exchange(gift, std::nullopt)}));
  }
  const std::string title = gift ? "Rewards/Title" : _prizes.Title();
  EarnedPrizes::HeldCounters counters;
  ClientRewards given = Aggregate(co_await _prizes.ClaimAll(counters));
  if (gift) given.insert(given.begin(), *gift);
  std::erase_if(given, [](const ClientRewardData& prize) { return prize.ChestId.has_value(); });  // they are in stock

  ChestStock chests = ChestsInStock(_playerData, _shop);
  if (chests.Amount > 0) counters.clear();  // what is opened lists relics, for which the player may spend florins there
  constexpr std::int64_t MostInTurn = 2;
  if (!isVisit && given.empty() && chests.Amount <= MostInTurn)
    co_return co_await UnlessClosed(OpenChestsInTurn(_scenes));  // a moment each

  // A boss's treasure is always opened by hand, and after a run the best that it has brought. Whoever visits wants to
  // play, and has all else on one page.
  std::optional<platform::Guid> byHand = isVisit ? chests.Treasure : chests.Finest;
  while (byHand && co_await UnlessClosed(ShowGatchaScene(_scenes, *byHand, /*onlyIfHasFree=*/true))) {
    chests = ChestsInStock(_playerData, _shop);
    byHand = chests.Treasure;
  }
  if (!chests.Chests.empty()) {
    const Gifts gifts = [this, &given]() -> Task<ClientRewards> {
      EarnedPrizes::HeldCounters counted;
      ClientRewards all = Aggregate(co_await _prizes.ClaimAll(counted));
      all.insert(all.begin(), given.begin(), given.end());
      co_return all;
    };
    co_await UnlessClosed(OpenChestsTogether(_scenes, std::move(chests.Chests), gifts));
  } else if (!given.empty()) {
    co_await UnlessClosed(ShowGenericRewardDisplayPopup(_scenes, std::move(given), title));
  }
}

}  // namespace client
