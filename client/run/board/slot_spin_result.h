// The data of one spin for the board: a view for each cell, the events in their order, and what each cell and relic has
// paid. SlotItemsController owns the views.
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
  std::optional<int> ItemIndex = {};                          // only for a relic
  std::optional<engine::InstanceId> InstanceId = {};          // only for a relic
  std::optional<engine::SimpleVector2Int> SlotPosition = {};  // only for a cell
  std::int64_t GeneratedCoins = 0;
  float Multiplier = 1;
  int SpinAmountMultiplier = 1;

  // Losses aren't multiplied. Gains are limited to the range from 1 to the largest 32-bit number.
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
  // Row by row, in the order of the engine's cells. Absent for an empty cell.
  std::vector<platform::Weak<SlotItem>> SlotItems;
  client::SlotSpinResultGains SlotSpinResultGains;
  std::vector<platform::Ref<const engine::IGameEvent>> SpinEvents;
  // The coins that the engine has added to the stage's balance. The shown balance ends with them, even if the sum of
  // the shown gains differs by rounding.
  std::optional<std::int64_t> BalanceGain;
};

}  // namespace client
