/*
 * Adds the popup's controller to the registered component types, and installs nothing into the
 * global scope or that of a run.
 */
#include "client/utils/module.h"

#include "client/integration/mirrors/player_data.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/state/heroes/heroes_data.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensHeroUnlockedModule = {
    .RegisterTypes{[] { platform::RegisterComponents<HeroUnlockedController>(); }},
};

}  // namespace client
