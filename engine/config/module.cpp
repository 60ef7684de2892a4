#include "engine/module.h"
#include "engine/config/symbol_metadata.h"
#include "platform/description.h"

namespace engine {

void RegisterConfigTypes() { platform::RegisterTypes<SymbolEntityMetadata>(); }

}  // namespace engine
