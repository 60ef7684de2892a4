#include "client/run/board/slot_spin_result.h"

#include <algorithm>

#include "engine/dto/board_dto.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/events/game_events.h"

namespace client {

std::int64_t CellCoinGeneration::CalculatedGains() const {
  if (GeneratedCoins <= 0) return GeneratedCoins;
  const float gains = std::max(Multiplier, 0.0f) * static_cast<float>(GeneratedCoins) *
                      static_cast<float>(std::max(SpinAmountMultiplier, 0));
  return std::max(engine::CutToWhole<std::int32_t>(gains), 1);
}

SlotSpinResultGains SlotSpinResultGains::GenerateSlotSpinResultGains(const engine::BoardDTO& postSpinBoard,
                                                                     int spinAmountUsed) {
  SlotSpinResultGains gains;
  for (const engine::CellDTO& cell : postSpinBoard.Cells) {
    gains.SymbolCoinGenerations.push_back({.SlotPosition = cell.Positon.value(),
                                           .GeneratedCoins = cell.Gains.CalculatedResult,
                                           .SpinAmountMultiplier = spinAmountUsed});
  }
  for (int index = 0; index < std::ssize(postSpinBoard.Equipment); ++index) {
    const std::optional<engine::RelicCellDTO>& cell = postSpinBoard.Equipment[index];
    if (!cell || !cell->Item) continue;
    gains.PermaItemCoinGenerations.push_back({.ItemType = engine::EntityType::Relic,
                                              .ItemIndex = index,
                                              .InstanceId = cell->Item->InstanceId,
                                              .GeneratedCoins = cell->Gains.CalculatedResult,
                                              .SpinAmountMultiplier = spinAmountUsed});
  }
  return gains;
}

std::vector<CellCoinGeneration> SlotSpinResultGains::GetAllGains() const {
  std::vector<CellCoinGeneration> all = SymbolCoinGenerations;
  all.insert(all.end(), PermaItemCoinGenerations.begin(), PermaItemCoinGenerations.end());
  return all;
}

}  // namespace client
