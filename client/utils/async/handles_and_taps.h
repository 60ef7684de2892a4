#pragma once

#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace client {

// Waits in scaled time.
platform::Task<> DisposeAfter(platform::Hold hold, float seconds);

// Ends when the pointer goes down anywhere, even if input is locked. A press in this frame counts, too.
platform::Task<> WaitForAnyInput();

// Gives the player time to read something. A tap ends the pause.
platform::Task<> PauseUnless(platform::Task<> tapped, float seconds);
// Like PauseUnless, but then ignores taps for a moment, because the player may still be tapping.
platform::Task<> PauseUnlessTapped(float seconds);

// To be called when choices have just appeared. Players may still be tapping, and would choose something without seeing
// it. Ignores all taps until the player has had time to see the choices and has stopped tapping, but not for ever.
platform::Task<> RefuseHastyTaps(float secondsOfRest = 0.38f);
// To be called when something has closed by itself. Ignores taps for a moment, because the player may be about to tap
// it, and would hit something behind it.
platform::Task<> RefuseLateTaps();

}  // namespace client
