/*
 * Turns the results of a spin into groups for display and works out where each gain's text
 * belongs. Create and CreateGrouped pass their items through AddToItsGroup, which merges equal
 * amounts and keeps the groups sorted as it goes. CreateUngrouped skips this and keeps the order
 * of the board's cells.
 */
#include "client/run/gains/gains_display_model.h"

#include <algorithm>

#include "client/run/board/slot_machine.h"
#include "client/run/items/special_item.h"
#include "engine/dto/board_dto.h"
#include "engine/model/entity/entity_dto.h"

namespace client {

namespace {

void AddToItsGroup(GainGroups& groups, const GainsDisplayModel& model) {
  if (model.Gains == 0) return;
  // The search needs the groups sorted by amount, and inserting at the place it finds keeps them
  // so. Gains of 5, 2 and 5 give a group for 2 with one model, then a group for 5 with two. The
  // insertion can move the vector's storage, so the iterator is replaced by the one it returns.
  auto group = std::ranges::lower_bound(groups, model.Gains, {}, &GainsDisplayModelGroup::Gains);
  if (group == groups.end() || group->Gains != model.Gains) group = groups.insert(group, {model.Gains, {}});
  group->DisplayModels.push_back(model);
}

GainsDisplayModel ModelOf(const engine::CellDTO& cell, std::int64_t gains) {
  // ItemType keeps its default, Symbol, so GetGainDisplayPosition uses the cell even when it holds
  // no item.
  return {.SymbolPosition = cell.Positon,
          .Gains = gains,
          .InstanceId = cell.Item ? std::optional(cell.Item->InstanceId) : std::nullopt};
}

}  // namespace

platform::Vector2 GainsDisplayModel::GetGainDisplayPosition(const SlotMachine& slotMachine) const {
  // A symbol's gain needs SymbolPosition and any other gain needs InstanceId; value() throws if
  // the one needed is absent.
  if (ItemType == engine::EntityType::Symbol) {
    return slotMachine.GetSlotIndexPosition(SymbolPosition.value()) +
           platform::Vector2{0, slotMachine.GetSlotCellYSize() / 2};
  }
  const platform::Ptr<SpecialItem> relic = slotMachine.GetRelic(InstanceId.value());
  return slotMachine.GetRelicPosition(InstanceId.value()) +
         platform::Vector2{0, relic ? relic->GetNode().WorldRect().Height / 2 : 0};
}

GainGroups GainsDisplayModelGroup::Create(const SlotSpinResultGains& gains) {
  GainGroups groups;
  for (const CellCoinGeneration& gain : gains.GetAllGains()) {
    // The values are matched to the fields by position, so this line depends on the order of the
    // fields in GainsDisplayModel.
    AddToItsGroup(groups, {gain.ItemType, gain.ItemIndex, gain.SlotPosition, gain.CalculatedGains(), gain.InstanceId});
  }
  return groups;
}

GainGroups GainsDisplayModelGroup::CreateGrouped(const engine::BoardDTO& postSpinBoard) {
  GainGroups groups;
  for (const engine::CellDTO& cell : postSpinBoard.Cells)
    AddToItsGroup(groups, ModelOf(cell, cell.Gains.CalculatedResult));
  return groups;
}

GainGroups GainsDisplayModelGroup::CreateUngrouped(const engine::BoardDTO& postSpinBoard, bool fromTotalGains) {
  GainGroups groups;
  for (const engine::CellDTO& cell : postSpinBoard.Cells) {
    const std::int64_t gains = fromTotalGains ? cell.Gains.CalculatedResult : cell.Gains.BaseValue;
    // Two cells with 5 each become two groups here, and so are shown one after the other.
    if (gains != 0) groups.push_back({gains, {ModelOf(cell, gains)}});
  }
  return groups;
}

}  // namespace client
