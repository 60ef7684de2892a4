/*
 * Registers the chest shop's level and the lists of gem and soft currency packs in the global
 * scope.
 */
#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/state/chests/gacha_level.h"
#include "client/state/chests/shop_packs.h"
#include "platform/container/scope.h"

namespace client {

extern const Module StateChestsModule = {
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<GachaLevelContext>();
      global.Register<PermaItemShopController>();
    }},
};

}  // namespace client
