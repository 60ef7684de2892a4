/*
 * Claims the day's gift and the earned prizes, then shows them on a reward popup or together with
 * the opening of the chests in stock. Collect runs Claim first and reads the stock afterwards, so
 * that chests among the prizes are opened too. With chests, the `gifts` callback claims a second
 * time, and an event subscription gathers what the chests held.
 */
#include "client/screens/quests/harvest.h"

#include "client/contracts/screens/chests.h"
#include "client/contracts/screens/rewards.h"
#include "client/events/event_bus.h"
#include "client/events/game_events.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/chests/chest_stock.h"
#include "client/utils/async/pause.h"

namespace client {

using platform::Task;

std::int32_t Harvest::Count() const {
  return _gift.ClaimAmount().Value() + _prizes.Count() +
         static_cast<std::int32_t>(ChestsInStock(_playerData, _shop).Amount);
}

Task<ClientRewards> Harvest::Collect(bool isListed) const {
  // A run's last page has promised its chests, whatever comes along.
  const std::string title = !isListed && _gift.HasClaimableDailyGift().Value() ? "Chests/Gifts Of Today" : "";
  // Lives in this coroutine's frame, so without chests it lasts until the popup has closed. With
  // chests, the callback moves it into `untilSeen`.
  EarnedPrizes::HeldCounters counters;
  ClientRewards all = co_await Claim(counters);
  const std::vector<platform::Guid> chests = ChestsInStock(_playerData, _shop).Chests;
  if (chests.empty()) {
    const auto isRelic = [](const ClientRewardData& reward) { return reward.TypeId.has_value(); };
    // When listed, rewards that all lack a TypeId are returned without a popup.
    const bool hasPage = isListed ? std::ranges::any_of(all, isRelic) : !all.empty();
    if (hasPage) co_await UnlessClosed(ShowGenericRewardDisplayPopup(_scenes, all, title));
    co_return all;
  }
  // Must exist while the chests open, because their contents reach `all` only through this event.
  const platform::Subscription opening =
      EventBus::Subscribe<ChestPurchasedEvent>([this, &all](const ChestPurchasedEvent& chest) {
        std::ranges::copy(ToClientRewards(chest.Rewards, _content), std::back_inserter(all));
      });
  // Copied before any chest opens, so chest contents stay out of it. If `all` starts with 2
  // rewards, a chest adds 3 and the later Claim 1, `given` ends with 3 and `all` with 6.
  ClientRewards given = all;
  const Gifts gifts = [this, &all, &given, &counters](platform::DisposalList& untilSeen) -> Task<ClientRewards> {
    untilSeen.Add(std::move(counters).AsSubscription());
    const ClientRewards earned = co_await Claim(untilSeen);
    for (ClientRewards* const list : {&all, &given}) list->insert(list->end(), earned.begin(), earned.end());
    co_return given;
  };
  co_await UnlessClosed(OpenChestsTogether(_scenes, chests, gifts, title));
  co_return all;
}

// Without chests, which are in stock then.
Task<ClientRewards> Harvest::Claim(EarnedPrizes::HeldCounters& counters) const {
  ClientRewards given;
  if (_gift.HasClaimableDailyGift().Value())
    given = co_await _prizes.ClaimDailyGift(_gift.DailyBonusIndex().Value().value(), counters);
  std::ranges::copy(co_await _prizes.ClaimAll(counters), std::back_inserter(given));
  std::erase_if(given, [](const ClientRewardData& prize) { return prize.ChestId.has_value(); });
  co_return given;
}

}  // namespace client
