#pragma once

#include <vector>

namespace platform {

struct ComponentType;

// All components that files can use, sorted by name.
std::vector<const ComponentType*> RegisteredComponents();

}  // namespace platform
