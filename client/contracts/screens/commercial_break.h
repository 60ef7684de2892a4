// The window round an advert that the player must watch between stages.
#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Until it has closed.
platform::Task<> ShowInterstitialAds(ScenesController& scenes);

}  // namespace client
