// The daily gift as the engine last answered, and the countdown to the next. The engine alone decides when one can be
// claimed: a countdown that has run out changes nothing else until the next answer.
#pragma once

#include <cstdint>
#include <optional>

#include "client/integration/mirrors/player_observer.h"
#include "client/utils/time/timer.h"
#include "platform/core/date_time.h"
#include "platform/reactive/property.h"

namespace client {

class ClientTimeProvider;

class DailyBonusClientModel final : public IPlayerObserver {
 public:
  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;

  explicit DailyBonusClientModel(const ClientTimeProvider& timeProvider) : _timeProvider(timeProvider) {}

  Property<bool> IsLocked() const { return _isLocked; }
  // Of the reward that the next claim grants, from 0. Empty while it is locked.
  Property<std::optional<std::int32_t>> DailyBonusIndex() const { return _dailyBonusIndex; }
  // Empty while it is locked, or can be claimed.
  Property<std::optional<platform::DateTime>> NextClaimTime() const { return _nextClaimTime; }
  Property<std::int32_t> NextClaimTimeInSeconds() const { return _nextClaimTimeInSeconds; }
  Property<bool> HasClaimableDailyGift() const { return _hasClaimableDailyGift; }
  // The same as a count, for badges.
  Property<std::int32_t> ClaimAmount() const { return _claimAmount; }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  void StartCountDownForNextReward(std::optional<platform::DateTime> nextClaimTime);

  const ClientTimeProvider& _timeProvider;
  platform::ReactiveProperty<bool> _isLocked{true};
  platform::ReactiveProperty<std::optional<std::int32_t>> _dailyBonusIndex;
  platform::ReactiveProperty<std::optional<platform::DateTime>> _nextClaimTime;
  platform::ReactiveProperty<std::int32_t> _nextClaimTimeInSeconds;
  platform::ReactiveProperty<bool> _hasClaimableDailyGift;
  platform::ReactiveProperty<std::int32_t> _claimAmount;
  Timer _countdown;
};

}  // namespace client
