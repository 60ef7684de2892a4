// The kit on screen, for those who make screens: every piece of it in one scene, and the smallest whole popup.
#pragma once

#include "platform/host/host.h"

namespace client {

void RegisterShowcase();
platform::Game Showcase();

}  // namespace client
