// A countdown in whole seconds. It is stored, so it continues after a restart. It counts only while the game has the
// focus.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/utils/time/timer.h"
#include "platform/core/date_time.h"
#include "platform/device/preferences.h"
#include "platform/reactive/property.h"

namespace client {

class PlayerPrefCountdown {
 public:
  explicit PlayerPrefCountdown(platform::StoredKey key);
  PlayerPrefCountdown(const PlayerPrefCountdown&) = delete;

  // Absent before CountDown and after Clear. 0 when the time is over.
  platform::ReadOnlyReactiveProperty<std::optional<std::int32_t>> RemainingTimeInSecondsToComplete() const {
    return _remainingTimeToComplete;
  }
  // Stays true at 0, until Clear is called.
  bool IsRunning() const { return _remainingTimeToComplete.Value().has_value(); }

  void CountDown(platform::TimeSpan timeSpan);
  void Clear();

 private:
  void OnFocusGained();
  void OnFocusLost();
  void StartTimer(std::int32_t seconds);
  void OnTimerFinished();
  void Store(std::int32_t seconds) const;

  const std::string _name;
  const platform::Owner _owner;
  platform::ReactiveProperty<std::optional<std::int32_t>> _remainingTimeToComplete;
  bool _isFocused = false;
  Timer _timer;
  platform::Subscription _focus;
};

}  // namespace client
