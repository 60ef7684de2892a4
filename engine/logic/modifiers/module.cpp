#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterModifierTypes() {}

void RegisterModifierServices(platform::Container&) {}

}  // namespace engine
