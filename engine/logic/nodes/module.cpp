#include "engine/module.h"
#include "engine/logic/nodes/constant_providers.h"
#include "platform/description.h"

namespace engine {

void RegisterNodeTypes() {
  platform::RegisterTypes<ConstantBoolValueProvider, ConstantIntValueProvider, ConstantFloatValueProvider>();
}

}  // namespace engine
