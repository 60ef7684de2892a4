// One spin as the board plays it: a view for every cell, the events in order, and what each cell and relic paid. The
// views belong to the SlotItemsController.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/weak.h"

namespace engine {
struct BoardDTO;
struct IGameEvent;
}  // namespace engine

namespace client {

class SlotItem;

struct CellCoinGeneration {
  engine::EntityType ItemType = engine::EntityType::Symbol;
  std::optional<int> ItemIndex = {};                          // of a relic
  std::optional<engine::InstanceId> InstanceId = {};          // of a relic
  std::optional<engine::SimpleVector2Int> SlotPosition = {};  // of a cell
  std::int64_t GeneratedCoins = 0;
  float Multiplier = 1;
  int SpinAmountMultiplier = 1;

  // A loss is not multiplied, and a gain stays between 1 and what 32 bits hold.
  std::int64_t CalculatedGains() const;
};

struct SlotSpinResultGains {
  std::vector<CellCoinGeneration> SymbolCoinGenerations;
  std::vector<CellCoinGeneration> PermaItemCoinGenerations;

  static SlotSpinResultGains GenerateSlotSpinResultGains(const engine::BoardDTO& postSpinBoard, int spinAmountUsed);
  std::vector<CellCoinGeneration> GetAllGains() const;
};

struct SlotSpinResult final : platform::Object {
  engine::SimpleVector2Int Size;
  // Row by row, as the engine lists cells. Absent for an empty one.
  std::vector<platform::Weak<SlotItem>> SlotItems;
  client::SlotSpinResultGains SlotSpinResultGains;
  std::vector<platform::Ref<const engine::IGameEvent>> SpinEvents;
  // What the engine has added to the stage's balance. The count-up ends on it, however the shown gains were rounded.
  std::optional<std::int64_t> BalanceGain;
};

}  // namespace client
