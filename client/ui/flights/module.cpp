/*
 * Registers the components and the table of packages as types, and puts two services in the global
 * scope, so that targets and everything that looks for them share one holder.
 */
#include "client/utils/module.h"

#include "client/ui/flights/asks_for.h"
#include "client/ui/flights/fly_package.h"
#include "client/ui/flights/stays_over.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module UiFlightsModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<Targetable, GenericFlyToTargetable, RewardsFlyToTargetableBehaviour,
                                   FlyToTargetPackage, AsksFor, StaysOver>();
      platform::RegisterTypes<FlyToTargetPackages>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<TargetableProviderHolder>();
      global.Register<FlyToTargetResourceProvider>();
    }},
};

}  // namespace client
