// Items that act between spins, or on what is picked, each with a test of what its card promises.
#pragma once

#include <string_view>
#include <vector>

namespace engine {

std::vector<std::string_view> NamesWithDeeds();

}  // namespace engine
