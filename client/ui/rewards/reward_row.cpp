/*
 * Keeps a list of reward tiles in step with a grid that shrinks to hold them in two rows at most.
 * Every new tile enters through Adopt, which resizes the row, and FlyRewards takes tiles out of
 * the list before they leave. MultiplyRewards first waits for all payments, then replaces the
 * tiles with new ones that show doubled amounts. It starts no flight itself, so FlyRewards has to
 * follow.
 */
#include "client/ui/rewards/reward_row.h"

#include <algorithm>

#include "client/analytics/events/data_movement.h"
#include "client/contracts/doubling.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/orders.h"
#include "client/utils/async/pause.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void RewardRow::Describe(Description<RewardRow>& type) {
  type.Members<&RewardRow::_rewardArea, &RewardRow::_doubleEffect, &RewardRow::_tellsPurposes,
               &RewardRow::_tellsAmounts, &RewardRow::_tilesThatFit, &RewardRow::_rowHeight,
               &RewardRow::_delayBeforeDoublingEffect, &RewardRow::_delayDoubleEffectDuration,
               &RewardRow::_delayBetweenItems, &RewardRow::_delayBeforeFly>();
}

Weak<RewardItemDisplay> RewardRow::Add(ClientRewardData reward, bool isEarned) {
  Adopt(_needs->RewardTiles.CreateRewardItemWithCharger(std::move(reward), _rewardArea->GetNode(),
                                                        /*alreadySetInData=*/isEarned));
  return _rewardItems.back();
}

void RewardRow::Add(std::span<const ClientRewardData> rewards, bool isEarned) {
  for (const ClientRewardData& reward : rewards) Add(reward, isEarned);
}

void RewardRow::Adopt(Weak<RewardItemDisplay> tile) {
  tile->LetterForVellum();
  if (_tellsPurposes) tile->ShowPurpose();
  _rewardItems.push_back(tile);
  const auto count = static_cast<std::int32_t>(_rewardItems.size());
  // Half the count, rounded up, keeps the tiles within two rows. With three that fit, 4 tiles keep
  // 3 columns at full size. 7 tiles need 4 columns, so the scale is 3 / 4 = 0.75 and the height 2
  // * 328 * 0.75 = 492.
  const std::int32_t columns = std::max(_tilesThatFit, (count + 1) / 2);
  const float scale = static_cast<float>(_tilesThatFit) / static_cast<float>(columns);
  _rewardArea->SetColumns(columns);
  _rewardArea->GetNode().SetLocalScale({scale, scale, 1});
  const float height = (count > columns ? 2 : 1) * _rowHeight * scale;
  GetNode().SetSizeDelta({GetNode().SizeDelta().X, height});
}

void RewardRow::Loosen(RewardItemDisplay& tile) const { tile.GetNode().SetParent(GetNode(), Keep::WorldPlacement); }

Task<> RewardRow::FlyRewards(bool flyOnlyNotDoubleAble) {
  Tiles leaving;
  // Empties the list first, so that the tiles that stay can go back into it in their old order.
  for (const Weak<RewardItemDisplay>& tile : std::exchange(_rewardItems, {})) {
    const bool stays = flyOnlyNotDoubleAble && IsDuplicable(tile->RewardsData().front().ClientRewardType);
    (stays ? _rewardItems : leaving).push_back(tile);
    if (!stays) Loosen(*tile);
  }
  std::vector<Task<>> flights;
  for (const Weak<RewardItemDisplay>& tile : leaving)
    flights.push_back(tile->FlyAndDestroy({.TellsAmount = _tellsAmounts}));
  return UnlessClosed(WhenAll(std::move(flights)));
}

ClientRewards RewardRow::Rewards() const {
  ClientRewards rewards;
  for (const Weak<RewardItemDisplay>& tile : _rewardItems) rewards.push_back(tile->RewardsData().front());
  return rewards;
}

Task<> RewardRow::MultiplyRewards(std::vector<Doubling> doublings) {
  constexpr auto Source = AnalyticPlayerDataMovementSourceType::PlayerLevelUpDoubleCurrenciesUsingAd;
  std::vector<Task<bool>> payments;
  for (const auto& [grant, currencies] : doublings) {
    const Goods goods{.Resources = currencies, .SourceType = static_cast<std::int32_t>(Source)};
    payments.push_back(_needs->Deliveries.Give(Make<Order>(grant, goods)));
  }
  bool arePaid = true;
  // The operator has no short circuit, so every payment is awaited even after a refusal. One
  // refusal is enough to leave all tiles as they are.
  for (const Task<bool>& payment : payments) arePaid &= co_await payment;
  // The row can be destroyed during the payments, and the code below uses its members and tiles.
  if (IsDestroyed()) throw ScopeClosed();
  if (!arePaid) co_return;

  // Copied now, because Rewards reads the tiles, which are destroyed below.
  const ClientRewards rewards = Rewards();
  co_await Pause(_delayBeforeDoublingEffect);
  _doubleEffect->SetActive(true);
  co_await Pause(_delayDoubleEffectDuration);
  _doubleEffect->SetActive(false);

  for (; !_rewardItems.empty(); _rewardItems.pop_back()) {
    _rewardItems.back()->GetNode().Destroy();
    co_await Pause(_delayBetweenItems);
  }
  for (ClientRewardData reward : rewards) {
    RewardShowOptions options;
    if (IsDuplicable(reward.ClientRewardType)) {
      // An amount of 50 becomes 100, and the options start at 0.5 * 100 = 50, the old amount. The
      // sums come from the row, not from `doublings`, so both must name the same currencies.
      reward.Amount *= 2;
      options = {.MultiplyAmountStart = 0.5f, .MultiplyAmountEnd = 1};
    }
    Adopt(_needs->RewardTiles.CreateRewardItem(reward, _rewardArea->GetNode(), options));
    co_await Pause(_delayBetweenItems);
  }
  co_await Pause(_delayBeforeFly);
}

}  // namespace client
