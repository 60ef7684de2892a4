#pragma once

#include "platform/host/host.h"

namespace app {

// A home without a player gets the one that testers can load: level 8, with every relic and 2,500 gems.
platform::Game WithSeasonedPlayer(platform::Game game);

}  // namespace app
