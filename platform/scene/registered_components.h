#pragma once

#include <vector>

namespace platform {

struct ComponentType;

// All kinds that files may name, by their names.
std::vector<const ComponentType*> RegisteredComponents();

}  // namespace platform
