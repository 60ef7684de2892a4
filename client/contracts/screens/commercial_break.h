// The window around an advert that the player must watch between stages.
#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Ends when the window has closed.
platform::Task<> ShowInterstitialAds(ScenesController& scenes);

}  // namespace client
