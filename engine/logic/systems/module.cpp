#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterSystemTypes() {}

void RegisterSystemServices(platform::Container&) {}

}  // namespace engine
