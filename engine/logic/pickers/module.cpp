#include "engine/module.h"

#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterPickerTypes() {}

void RegisterPickerServices(platform::Container&) {}

}  // namespace engine
