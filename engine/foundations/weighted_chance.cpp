/*
 * Formats an option's text outside the template, which keeps fmt out of the header.
 */
#include "engine/foundations/weighted_chance.h"

#include <fmt/format.h>

namespace engine {

std::string DescribeWeightedChance(std::string_view result, float chance) {
  return fmt::format("Result: {}, Chance: {}", result, chance);
}

}  // namespace engine
