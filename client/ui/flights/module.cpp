#include "client/ui/flights/module.h"

#include "client/ui/flights/asks_for.h"
#include "client/ui/flights/fly_package.h"
#include "client/ui/flights/stays_over.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterFlights() {
  platform::RegisterComponents<Targetable, GenericFlyToTargetable, RewardsFlyToTargetableBehaviour, FlyToTargetPackage,
                               AsksFor, StaysOver>();
  platform::RegisterTypes<FlyToTargetPackages>();
}

void InstallFlights(platform::Scope& global) {
  global.Register<TargetableProviderHolder>();
  global.Register<FlyToTargetResourceProvider>();
}

}  // namespace client
