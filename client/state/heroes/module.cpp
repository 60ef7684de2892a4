/*
 * Registers HeroesData and HeroAcknowledgeContext in the global scope through the module's
 * InstallGlobal hook. HeroesVisualContext is absent here because each scene installs its own with
 * its own options.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/hero_acknowledgement.h"
#include "client/state/heroes/heroes_data.h"
#include "platform/container/scope.h"

namespace client {

extern const Module StateHeroesModule = {
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<HeroesData>();
      global.Register<HeroAcknowledgeContext>();
    }},
};

}  // namespace client
