#include "engine/module.h"

#include "engine/logic/modifiers/disable_feature.h"
#include "engine/logic/modifiers/exclude_from_entity_pick_pool.h"
#include "engine/logic/modifiers/set_variable.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "platform/container/container.h"
#include "platform/core/description.h"

namespace engine {

void RegisterModifierTypes() {
  platform::RegisterTypes<DisableFeatureModifier, ExcludeFromEntityPickPoolModifier, SetVariableModifier,
                          TemporalSymbolsGameModifier>();
}

void RegisterModifierServices(platform::Container&) {}

}  // namespace engine
