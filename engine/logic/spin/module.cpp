#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterSpinTypes() {}

void RegisterSpinServices(platform::Container&) {}

}  // namespace engine
