/*
 * Combines delays, taps and input locks into pauses. A lock lasts as long as the Hold in its
 * coroutine, so it ends with the function, also if that is left by an exception.
 */
#include "client/utils/async/handles_and_taps.h"

#include <algorithm>

#include "client/utils/async/pause.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/device/input.h"

namespace client {

platform::Task<> DisposeAfter(platform::Hold hold, float seconds) {
  co_await DelaySeconds(seconds);
  hold.Dispose();
}

platform::Task<> WaitForAnyInput() {
  return WaitUntil([] { return platform::TheInput().PointerWentDown(); });
}

// The first of the two ends the pause. UnlessClosed then throws if the scope has closed meanwhile.
platform::Task<> PauseUnless(platform::Task<> tapped, float seconds) {
  return UnlessClosed(platform::Task<>(platform::WhenAny({DelaySeconds(seconds), std::move(tapped)})));
}

platform::Task<> PauseUnlessTapped(float seconds) {
  // Kept in a variable to tell afterwards whether a tap or the time ended the pause.
  const platform::Task<> tapped = WaitForAnyInput();
  co_await PauseUnless(tapped, seconds);
  // Not awaited, so the caller can go on while taps are still ignored.
  if (tapped.IsCompleted()) RefuseHastyTaps().Forget();
}

// Impatient players tap every 0.1 to 0.3 seconds. A player who is about to tap something that these choices have
// covered needs half a second to notice them and stop.
platform::Task<> RefuseHastyTaps(float secondsOfRest) {
  constexpr float Shortest = 0.8f, Longest = 2;
  const platform::Input& hand = platform::TheInput();
  const platform::Hold refusal = platform::TheInput().Lock("choices have just come up");
  const auto now = [] { return platform::Application::Loop().Seconds(platform::Clock::Real); };
  const float beginning = now();
  // With a rest of 0.38 s, a last press at 0.3 s ends this at 0.8 s, and one at 0.6 s at 0.98 s.
  // Presses every 0.3 s would prolong it, but it stops at 2 s.
  const auto isOver = [&] {
    const float present = now();
    return present >= beginning + Longest ||
           (present >= beginning + Shortest && present >= hand.WhenPointerLastWentDown() + secondsOfRest);
  };
  while (!isOver()) co_await platform::Application::Loop().NextFrame();
}

platform::Task<> RefuseLateTaps() {
  constexpr float SlowestAnswer = 0.35f;
  const platform::Hold refusal = platform::TheInput().Lock("something has gone by itself");
  // In real time, because the player's reaction doesn't slow down with the game.
  co_await DelaySeconds(SlowestAnswer, /*ignoreTimeScale=*/true);
}

}  // namespace client
