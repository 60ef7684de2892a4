/*
 * Hands the controller of the hero level-up scene to the component registry when RegisterTypes is
 * run.
 */
#include "client/utils/module.h"

#include "client/screens/level_up/hero_level_up.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensLevelUpModule = {
    .RegisterTypes{[] { platform::RegisterComponents<HeroLevelUpSceneController>(); }},
};

}  // namespace client
