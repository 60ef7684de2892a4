// The coins of a spin as they are shown: in groups, one after the other, each with one amount on all of its cells.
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

  // The upper edge of its cell, or its relic.
  platform::Vector2 GetGainDisplayPosition(const SlotMachine& slotMachine) const;
};

struct GainsDisplayModelGroup;
using GainGroups = std::vector<GainsDisplayModelGroup>;

// All three forms leave out what paid nothing.
struct GainsDisplayModelGroup {
  std::int64_t Gains = 0;
  std::vector<GainsDisplayModel> DisplayModels;

  // Equal amounts together, the smallest first.
  static GainGroups Create(const SlotSpinResultGains& gains);
  static GainGroups CreateGrouped(const engine::BoardDTO& postSpinBoard);
  // Cell by cell; without `fromTotalGains`, before multipliers.
  static GainGroups CreateUngrouped(const engine::BoardDTO& postSpinBoard, bool fromTotalGains);
};

}  // namespace client
