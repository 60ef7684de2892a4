// Shows the kit to people who design screens: all of its parts in one scene, and a minimal popup.
#pragma once

#include "platform/host/host.h"

namespace client {

void RegisterShowcase();
platform::Game Showcase();

}  // namespace client
