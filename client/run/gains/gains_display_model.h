// The coins of a spin, in the groups in which they are shown one after the other. All cells of a group show the same
// amount.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/run/board/slot_spin_result.h"
#include "platform/drawing/geometry.h"

namespace client {

class SlotMachine;

struct GainsDisplayModel {
  engine::EntityType ItemType = engine::EntityType::Symbol;
  std::optional<int> ItemIndex = {};
  std::optional<engine::SimpleVector2Int> SymbolPosition = {};
  std::int64_t Gains = 0;
  std::optional<engine::InstanceId> InstanceId = {};

  // The upper edge of the cell, or the relic's position.
  platform::Vector2 GetGainDisplayPosition(const SlotMachine& slotMachine) const;
};

struct GainsDisplayModelGroup;
using GainGroups = std::vector<GainsDisplayModelGroup>;

// All three functions leave out items that paid nothing.
struct GainsDisplayModelGroup {
  std::int64_t Gains = 0;
  std::vector<GainsDisplayModel> DisplayModels;

  // One group for each amount, the smallest first.
  static GainGroups Create(const SlotSpinResultGains& gains);
  static GainGroups CreateGrouped(const engine::BoardDTO& postSpinBoard);
  // One group for each cell. If `fromTotalGains` is false, the amounts are those before multipliers.
  static GainGroups CreateUngrouped(const engine::BoardDTO& postSpinBoard, bool fromTotalGains);
};

}  // namespace client
