// The daily gift, as in the engine's last answer, and the countdown to the next one. Only the engine decides when a
// gift can be claimed. When the countdown ends, nothing else changes until the next answer.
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
  struct Needs {
    const ClientTimeProvider& Clock;
  };

  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;

  explicit DailyBonusClientModel(const Needs& needs) : _needs(needs) {}

  Property<bool> IsLocked() const { return _isLocked; }
  // The index of the reward for the next claim, counted from 0. Absent while the gift is locked.
  Property<std::optional<std::int32_t>> DailyBonusIndex() const { return _dailyBonusIndex; }
  // Absent while the gift is locked, or if it can be claimed now.
  Property<std::optional<platform::DateTime>> NextClaimTime() const { return _nextClaimTime; }
  Property<std::int32_t> NextClaimTimeInSeconds() const { return _nextClaimTimeInSeconds; }
  Property<bool> HasClaimableDailyGift() const { return _hasClaimableDailyGift; }
  // 1 if the gift can be claimed, otherwise 0. For badges.
  Property<std::int32_t> ClaimAmount() const { return _claimAmount; }

  void OnNewPlayer(const engine::PlayerDTO& player) override;

 private:
  void StartCountDownForNextReward(std::optional<platform::DateTime> nextClaimTime);

  const Needs _needs;
  platform::ReactiveProperty<bool> _isLocked{true};
  platform::ReactiveProperty<std::optional<std::int32_t>> _dailyBonusIndex;
  platform::ReactiveProperty<std::optional<platform::DateTime>> _nextClaimTime;
  platform::ReactiveProperty<std::int32_t> _nextClaimTimeInSeconds;
  platform::ReactiveProperty<bool> _hasClaimableDailyGift;
  platform::ReactiveProperty<std::int32_t> _claimAmount;
  Timer _countdown;
};

}  // namespace client
