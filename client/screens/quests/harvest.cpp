#include "client/screens/quests/harvest.h"

#include "client/contracts/screens/chests.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/contracts/screens/rewards.h"
#include "client/events/event_bus.h"
#include "client/events/game_events.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/chests/chest_stock.h"
#include "client/utils/async/pause.h"

namespace client {

using platform::Task;

std::int32_t Harvest::Count() const {
  return _gift.ClaimAmount().Value() + _prizes.Count() +
         static_cast<std::int32_t>(ChestsInStock(_playerData, _shop).Amount);
}

Task<ClientRewards> Harvest::Collect() const {
  ClientRewards all;
  const platform::Subscription opening =
      EventBus::Subscribe<ChestPurchasedEvent>([this, &all](const ChestPurchasedEvent& chest) {
        std::ranges::copy(ToClientRewards(chest.Rewards, _content), std::back_inserter(all));
      });
  const bool isVisit = IsVisit();
  co_await CollectInto(all);
  // What the chests themselves have earned only joins the list: a window for it would be a tap for a trifle.
  EarnedPrizes::HeldCounters counters;
  if (!isVisit) co_await Claim(all, counters);
  co_return all;
}

Task<> Harvest::CollectInto(ClientRewards& all) const {
  const bool isVisit = IsVisit();
  std::optional<ClientRewardData> gift;
  if (isVisit) {
    gift = co_await TakeDailyReward(_scenes);
    if (IsVisit()) co_return;
    if (gift && gift->ChestId) gift.reset();  // it is in stock
    if (gift) all.push_back(*gift);
    // What a week has led up to is no line among others.
    if (gift && gift->TypeId && _content.GetEquipment(*gift->TypeId)->Rarity() == engine::RarityType::Legendary) {
      co_await UnlessClosed(ShowGenericRewardDisplayPopup(_scenes, {*gift}));
      gift.reset();
    }
  }
  const std::string title = gift ? "Rewards/Title" : _prizes.Title();
  EarnedPrizes::HeldCounters counters;
  ClientRewards given = co_await Claim(all, counters);
  if (gift) given.insert(given.begin(), *gift);

  const ChestStock chests = ChestsInStock(_playerData, _shop);
  if (chests.Amount > 0) counters.clear();  // what is opened lists relics, for which the player may spend florins there
  constexpr std::int64_t MostInTurn = 2;
  if (!isVisit && given.empty() && chests.Amount <= MostInTurn)
    co_return co_await UnlessClosed(OpenChestsInTurn(_scenes));  // a moment each

  // A boss's treasure is always opened by hand, and after a run the best that it has brought. All else comes before it,
  // on one page: after a treasure, it would be a heap of trifles.
  std::vector<platform::Guid> others = chests.Chests, byHand;
  while (!others.empty() && (others.back() == chests.Treasure || (!isVisit && byHand.empty()))) {
    byHand.push_back(others.back());
    others.pop_back();
  }
  if (!others.empty()) {
    const Gifts gifts = [this, &all, &given]() -> Task<ClientRewards> {
      EarnedPrizes::HeldCounters counted;
      const ClientRewards earned = co_await Claim(all, counted);
      given.insert(given.end(), earned.begin(), earned.end());
      co_return given;
    };
    co_await UnlessClosed(OpenChestsTogether(_scenes, std::move(others), gifts));
  } else if (!given.empty()) {
    co_await UnlessClosed(ShowGenericRewardDisplayPopup(_scenes, std::move(given), title));
  }
  for (const platform::Guid& chest : byHand)
    co_await UnlessClosed(ShowGatchaScene(_scenes, chest, /*onlyIfHasFree=*/true));
}

// Without chests, which are in stock then.
Task<ClientRewards> Harvest::Claim(ClientRewards& all, EarnedPrizes::HeldCounters& counters) const {
  ClientRewards given = Aggregate(co_await _prizes.ClaimAll(counters));
  std::erase_if(given, [](const ClientRewardData& prize) { return prize.ChestId.has_value(); });
  all.insert(all.end(), given.begin(), given.end());
  co_return given;
}

}  // namespace client
