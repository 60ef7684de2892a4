#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace client {

// What the stall asks for: marks as far as they go, and gems for the rest. A player who knows nothing of gems yet, and
// so has none to tell of, is asked for marks alone.
struct MidRunShopPrice {
  using OwnedGems = std::optional<std::int64_t>;

  std::int32_t Whole = 0;  // in marks
  std::optional<std::int32_t> Marks = {};
  std::optional<std::int32_t> Gems = {};

  std::string ToText(OwnedGems gems) const;
};

}  // namespace client
