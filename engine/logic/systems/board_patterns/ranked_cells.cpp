#include "engine/logic/systems/board_patterns/ranked_cells.h"

#include "engine/model/board/board.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// `sign` is -1 where those that have earned most come first.
CellList Rank(IGameSpinContext& context, const RankedCellsComponent& component, std::int64_t sign) {
  CellRanking<std::int64_t> earnings;
  for (Cell* const cell : context.Board()->Cells()) {
    if (const std::int64_t earned = cell->Gains.CalculatedResult(); earned > 0) earnings.Add(sign * earned, *cell);
  }
  return earnings.Lowest(component.AmountOfCellsToSelect->Get(context));
}

}  // namespace

CellList ForLeastRewardingCellsSystem::GetCellsInPattern(IGameSpinContext& context,
                                                         const ForLeastRewardingCellsComponent& component) {
  return Rank(context, component, 1);
}

CellList ForMostRewardingCellsSystem::GetCellsInPattern(IGameSpinContext& context,
                                                        const ForMostRewardingCellsComponent& component) {
  return Rank(context, component, -1);
}

CellList ForEveryCellInRichestRowSystem::GetCellsInPattern(IGameSpinContext& context,
                                                           const ForEveryCellInRichestRowComponent&) {
  Board& board = *context.Board();
  CellList richest;
  std::int64_t most = 0;
  for (std::int32_t y = 0; y < board.Size().y; ++y) {
    CellList row;
    std::int64_t earned = 0;
    for (Cell& cell : board.GetCellsInRow(y)) {
      row.push_back(&cell);
      earned += cell.Gains.CalculatedResult();
    }
    if (earned <= most) continue;
    most = earned;
    richest = std::move(row);
  }
  return richest;
}

void RankedCellsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                               Ptr<const Object> source) const {
  BaseActionWrapperComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(AmountOfCellsToSelect, source, false);
}

void RankedCellsComponent::Describe(platform::Description<RankedCellsComponent>& type) {
  type.Base<BaseActionWrapperComponent>().Member<&RankedCellsComponent::AmountOfCellsToSelect>("AmountOfCellsToSelect");
}

void ForLeastRewardingCellsComponent::Describe(platform::Description<ForLeastRewardingCellsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForLeastRewardingCellsComponent", "Varnhold.GameLogic")
      .Base<RankedCellsComponent>();
}

void ForMostRewardingCellsComponent::Describe(platform::Description<ForMostRewardingCellsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForMostRewardingCellsComponent", "Varnhold.GameLogic")
      .Base<RankedCellsComponent>();
}

void ForEveryCellInRichestRowComponent::Describe(platform::Description<ForEveryCellInRichestRowComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForEveryCellInRichestRowComponent",
             "Varnhold.GameLogic")
      .Base<BaseActionWrapperComponent>();
}

}  // namespace engine
