// A level that doesn't belong to a world, and the question after the last of these levels.
#pragma once

#include <cstdint>
#include <optional>

#include "client/ui/windows/task_window.h"
#include "engine/model/primitives/vector2.h"

namespace client {

struct LevelDefinition {
  static constexpr engine::SimpleVector2Int DefaultSize{5, 4};

  std::int32_t Spins = 0;
  std::int32_t RequiredCoins = 0;
  engine::SimpleVector2Int AuthoredSize = DefaultSize;  // also used for (0, 0)

  engine::SimpleVector2Int Size(std::optional<engine::SimpleVector2Int> maxSizeOfBoard = {}) const;
  // The discount is rounded down.
  std::int64_t GetRequiredCoins(float discountAmount) const;
  // A cap of 0 means no limit.
  std::int32_t GetSpins(std::int32_t levelCap, std::int32_t extraSpins) const;
};

class WorldClearedUi final : public YesCancelTaskWindow {};

}  // namespace client
