#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterMetaTypes() {}

void RegisterMetaServices(platform::Container&) {}

}  // namespace engine
