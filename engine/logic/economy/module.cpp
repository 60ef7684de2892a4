#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterEconomyTypes() {}

void RegisterEconomyServices(platform::Container&) {}

}  // namespace engine
