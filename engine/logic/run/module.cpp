#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterRunTypes() {}

void RegisterRunServices(platform::Container&) {}

}  // namespace engine
