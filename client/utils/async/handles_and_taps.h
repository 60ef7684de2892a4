#pragma once

#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace client {

// In scaled time.
platform::Task<> DisposeAfter(platform::Hold hold, float seconds);

// Until the pointer goes down, wherever that is and whatever is locked; a press in this frame counts.
platform::Task<> WaitForAnyInput();

// For something to be read: who has read it taps.
platform::Task<> PauseUnless(platform::Task<> tapped, float seconds);
// That tap may be one of several, of which the next isn't for whatever comes up then.
platform::Task<> PauseUnlessTapped(float seconds);

// For choices that have just come up: whoever still taps to hurry what came before would make one unseen. All taps are
// refused until they can have been seen and the hand has rested, but not for ever.
platform::Task<> RefuseHastyTaps(float secondsOfRest = 0.38f);
// Something has gone by itself: a tap that was to send it away isn't for what it has covered.
platform::Task<> RefuseLateTaps();

}  // namespace client
