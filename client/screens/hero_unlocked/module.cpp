#include "client/screens/hero_unlocked/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/screens/hero_unlocked/invitation.h"
#include "client/state/heroes/hero_acknowledgement.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterHeroUnlocked() { platform::RegisterComponents<HeroUnlockedController>(); }

void InstallNewHeroInvitation(platform::Scope& run) { run.Register<NewHeroInvitation>(); }

}  // namespace client
