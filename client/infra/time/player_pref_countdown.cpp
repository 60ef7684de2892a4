/*
 * Keeps a countdown alive across focus changes by moving the seconds between a live timer and one
 * stored preference. With focus, StartTimer publishes each tick; on loss the rest is stored and
 * the timer ends, and on gain it is read back. A missing key means no countdown, and a stored 0 a
 * finished one.
 */
#include "client/infra/time/player_pref_countdown.h"

#include "platform/device/application_events.h"

namespace client {

using platform::PerApplication;
using platform::Preferences;

PlayerPrefCountdown::PlayerPrefCountdown(platform::StoredKey key)
    : _name(key.Name),
      _owner(key.Owner),
      _focus(platform::TheApplicationEvents().FocusChanged.Add(
          [this](bool hasFocus) { hasFocus ? OnFocusGained() : OnFocusLost(); })) {
  OnFocusGained();
}

void PlayerPrefCountdown::CountDown(platform::TimeSpan timeSpan) {
  // Only whole seconds count: 90.9 seconds become 90.
  const auto seconds = static_cast<std::int32_t>(timeSpan.Ticks() / platform::TimeSpan::TicksPerSecond);
  _isFocused ? StartTimer(seconds) : Store(seconds);
}

void PlayerPrefCountdown::Clear() {
  _timer.Dispose();
  _remainingTimeToComplete.Set(std::nullopt);
  PerApplication<Preferences>().DeleteKey(_name);
}

void PlayerPrefCountdown::OnFocusGained() {
  _isFocused = true;
  const Preferences& preferences = PerApplication<Preferences>();
  if (!preferences.HasKey(_name)) return _remainingTimeToComplete.Set(std::nullopt);

  const std::int32_t seconds = preferences.GetInt(_name);
  // A stored 0 is shown as finished without a timer, so OnTimerFinished doesn't run again.
  seconds < 1 ? _remainingTimeToComplete.Set(seconds) : StartTimer(seconds);
}

void PlayerPrefCountdown::OnFocusLost() {
  _isFocused = false;
  if (IsRunning()) Store(*_remainingTimeToComplete.Value());
  _timer.Dispose();
}

void PlayerPrefCountdown::StartTimer(std::int32_t seconds) {
  _timer.Dispose();
  _remainingTimeToComplete.Set(seconds);
  _timer = Timer::StartNewTimer(
      seconds, [this](std::int32_t remaining) { _remainingTimeToComplete.Set(std::max(remaining, 0)); },
      /*ignoreTimescale=*/true, [this] { OnTimerFinished(); });
}

void PlayerPrefCountdown::OnTimerFinished() {
  _timer.Dispose();
  // Stored before the 0 is published, so that a Clear made by an observer of the 0 isn't undone by
  // this Store.
  Store(0);
  _remainingTimeToComplete.Set(0);
}

void PlayerPrefCountdown::Store(std::int32_t seconds) const {
  PerApplication<Preferences>().SetInt({_name, _owner}, seconds);
}

}  // namespace client
