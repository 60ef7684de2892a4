#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/equipment/equipment_context.h"
#include "client/state/equipment/relic_slots.h"
#include "platform/container/scope.h"

namespace client {

extern const Module StateEquipmentModule = {
    .InstallGlobal{[](platform::Scope& global) {
      global.RegisterAs<EquipmentContext, IEquipmentContext>();
      global.Register<RelicMetaContext>();
      global.Register<EquipmentAcknowledgedContext>();
    }},
};

}  // namespace client
