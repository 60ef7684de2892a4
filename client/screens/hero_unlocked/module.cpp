#include "client/screens/hero_unlocked/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/screens/hero_unlocked/greeter.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/state/heroes/heroes_data.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterHeroUnlocked() { platform::RegisterComponents<HeroUnlockedController>(); }

void InstallHeroUnlockedGreeter(platform::Scope& run) { run.Append<IGreeter, HeroUnlockedGreeter>(); }

}  // namespace client
