#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace client {

// The price to pay: as many marks as the player has, and gems for the rest.
struct MidRunShopPrice {
  std::int32_t Whole = 0;  // in marks
  std::optional<std::int32_t> Marks = {};
  std::optional<std::int32_t> Gems = {};

  std::string ToText(bool hasTheGems = true) const;
};

}  // namespace client
