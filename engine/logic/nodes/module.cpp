#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterNodeTypes() {}

void RegisterNodeServices(platform::Container&) {}

}  // namespace engine
