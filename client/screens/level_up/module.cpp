#include "client/screens/level_up/module.h"

#include "client/screens/level_up/hero_icon.h"
#include "client/screens/level_up/hero_level_up.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterLevelUpScreen() { platform::RegisterComponents<HeroLevelUpSceneController, HeroIconLevelUpController>(); }

}  // namespace client
