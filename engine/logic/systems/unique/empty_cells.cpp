/*
 * Both systems act when their own item activates and read from the board which cells hold no
 * entity at that moment. One counts the empty cells around its source and either adds a gain or
 * destroys the source. The other scans the whole board and adds a gain only if it finds no empty
 * cell. The value providers in the components are checked at setup and evaluated at activation.
 */
#include "engine/logic/systems/unique/empty_cells.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/surroundings.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

bool IsEmpty(const Cell* cell) { return !cell->Entity; }
// Entities that are created during a spin get no cell if the board is full.
bool HasACell(const IEntityDecorator& entity) { return static_cast<bool>(entity.Container); }

}  // namespace

void MagicEightBallSystem::TryActivateOnSelf(IGameSpinContext& context, const MagicEightBallComponent& component) {
  if (!HasACell(*context.Source())) return;
  const auto emptyCells = static_cast<std::int32_t>(std::ranges::count_if(CellsAroundSource(context), IsEmpty));
  // The return also keeps a gain of 0 from being added and logged.
  if (emptyCells == 0) return context.Logic().Destroy(context, context.Source());
  // The provider is evaluated once and scaled by the count, so 3 empty cells at a value of 5 give
  // one gain of 15.
  context.Logic().AddValueGain(context, emptyCells * component.ValuePerAdjacentEmptyCell->Get(context),
                               /*logInHistory=*/true);
}

void SolvedSudokuSystem::TryActivateOnSelf(IGameSpinContext& context, const SolvedSudokuComponent& component) {
  // The cell check matters most on a full board: an item that got no cell there would otherwise be
  // paid for it.
  if (!HasACell(*context.Source()) || std::ranges::any_of(context.Board()->Cells(), IsEmpty)) return;
  context.Logic().AddValueGain(context, component.ValueAmount->Get(context), /*logInHistory=*/true);
}

void MagicEightBallComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  // Activation dereferences the provider without a null check, so content must set it.
  assert.AssertIntegrity(ValuePerAdjacentEmptyCell, source, false);
}

void SolvedSudokuComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(ValueAmount, source, false);
}

void MagicEightBallComponent::Describe(platform::Description<MagicEightBallComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.EmptyCellComponents.MagicEightBallComponent",
             "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&MagicEightBallComponent::ValuePerAdjacentEmptyCell>("ValuePerAdjacentEmptyCell");
}

void SolvedSudokuComponent::Describe(platform::Description<SolvedSudokuComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.EmptyCellComponents.SolvedSudokuComponent",
             "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&SolvedSudokuComponent::ValueAmount>("ValueAmount");
}

}  // namespace engine
