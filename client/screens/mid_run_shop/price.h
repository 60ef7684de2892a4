#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace client {

// What the stall asks for: marks as far as they go, and gems for the rest.
struct MidRunShopPrice {
  std::int32_t Whole = 0;  // in marks
  std::optional<std::int32_t> Marks = {};
  std::optional<std::int32_t> Gems = {};

  std::string ToText(bool hasTheGems = true) const;
};

}  // namespace client
