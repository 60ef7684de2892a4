#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterDifficultyTypes() {}

void RegisterDifficultyServices(platform::Container&) {}

}  // namespace engine
