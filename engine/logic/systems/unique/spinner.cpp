/*
 * A spinner first settles its direction, from the pull of magnets if it is magnetic and they yield
 * one, otherwise by a random pick among the neighbouring positions on the board. It then collects
 * the cells in that direction, and in the opposite one if its state says so, registers one event
 * for them and multiplies their gains. The double-sided flag is set by a separate system through
 * the component state that both share, so it must be set before the spinner activates.
 */
#include "engine/logic/systems/unique/spinner.h"

#include <cmath>
#include <ranges>

#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/base/surroundings.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/primitives/direction.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// Near magnets pull more strongly than far ones. Returns nothing if there are no magnets, or if their pulls cancel each
// other.
std::optional<DirectionType> TryHandleSpinnerMagnets(const Board& board, SimpleVector2Int spinner) {
  SimpleVector2 pull;
  for (const Cell* const cell : board.Cells()) {
    if (!cell->Entity || !cell->Entity->Components().Has<SpinnerMagnetComponent>(true)) continue;
    const SimpleVector2Int magnet = *cell->Position();
    if (magnet == spinner) return std::nullopt;  // a spinner that is a magnet itself is not pulled by others
    // A magnet adds its direction divided by its distance, so at distance 2 it pulls half as
    // strongly as at distance 1. The distance is not 0 here, because the spinner's own cell has
    // returned above.
    pull = pull + SimpleVector2Int::Normalize(magnet - spinner) /
                      static_cast<float>(SimpleVector2Int::Distance(magnet, spinner));
  }
  pull = SimpleVector2::Normalize(pull);
  // Rounding both axes turns the pull into a step to a neighbouring cell. Magnets at distance 1
  // along x and distance 2 along y give (1, 0.5), normalized about (0.89, 0.45), which rounds to
  // (1, 0). At equal distances the result is about (0.71, 0.71), which rounds to the diagonal (1,
  // 1).
  const SimpleVector2Int step{static_cast<std::int32_t>(std::nearbyint(pull.x)),
                              static_cast<std::int32_t>(std::nearbyint(pull.y))};
  const auto found = std::ranges::find(MovementMap, step);
  if (found == MovementMap.end()) return std::nullopt;
  // The index in MovementMap is used as the enum value, here and in the functions below, so the
  // order of the map and of DirectionType must match.
  return static_cast<DirectionType>(found - MovementMap.begin());
}

DirectionType ChooseDirection(const IGameSpinContext& context, const SpinnerComponent& component,
                              SimpleVector2Int spinner) {
  const Board& board = *context.Board();
  if (component.IsMagnetic->Get(context)) {
    if (const auto pulled = TryHandleSpinnerMagnets(board, spinner)) return *pulled;
  }
  platform::ScratchList<DirectionType> candidates;
  candidates.reserve(MovementMap.size());
  for (std::size_t i = 0; i < MovementMap.size(); ++i) {
    // Positions off the board are left out, so a spinner in the corner of a 3 by 3 board picks
    // among three directions.
    if (IsValidCoordinate(board, spinner + MovementMap[i])) candidates.push_back(static_cast<DirectionType>(i));
  }
  // This draw happens only if no magnet has decided, so magnets also change how many random picks
  // a spin makes.
  return context.Container().GetInstance<IRandomProvider>().PickOne(candidates);
}

}  // namespace

void SpinnerSystem::TryActivateOnSelf(IGameSpinContext& context, const SpinnerComponent& component) {
  IEntityDecorator& spinner = *context.Source();
  if (!spinner.Container || !spinner.Container->Position()) throw platform::Exception("A spinner must be in a cell");
  const SimpleVector2Int position = *spinner.Container->Position();
  const DirectionType direction = ChooseDirection(context, component, position);
  // Evaluated once, so the cells on both sides get the same factor.
  const float multiplier = component.Multiplier->Get(context);

  CellList cells;
  const SimpleVector2Int step = MovementMap[static_cast<std::size_t>(direction)];
  AppendCellsInDirection(cells, *context.Board(), position, step);
  // The state is created with the flag off if DoubleSidedSpinnerSystem has not touched this
  // spinner.
  if (spinner.Components().GetOrCreateState<SpinnerComponent::SpinnerState>().IsDoubleSided) {
    AppendCellsInDirection(cells, *context.Board(), position, -step);
  }

  // The event carries only the chosen direction, even for a double-sided spinner; the second side
  // shows up only in the listed entities.
  RegisterComplexComponentEvent(context, component, direction, cells | std::views::transform(&Cell::Entity));
  for (Cell* const cell : cells) context.Logic().MultiplyGain(context, *cell, multiplier);
}

void SpinnerComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Multiplier, source, false);
}

void SpinnerComponent::Describe(platform::Description<SpinnerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.SpinnerComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&SpinnerComponent::Multiplier>("Multiplier")
      .Member<&SpinnerComponent::IsMagnetic>("IsMagnetic");
}

void SpinnerMagnetComponent::Describe(platform::Description<SpinnerMagnetComponent>& type) {
  // It has no members, because the search for magnets only asks whether an entity has the
  // component.
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.SpinnerMagnetComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>();
}

void DoubleSidedSpinnerSystem::PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity,
                                              const DoubleSidedSpinnerComponent&) {
  // This writes to the affected entity's state, not to the component, so other spinners stay
  // one-sided.
  entity.Components().GetOrCreateState<SpinnerComponent::SpinnerState>().IsDoubleSided = true;
}

void DoubleSidedSpinnerComponent::Describe(platform::Description<DoubleSidedSpinnerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Flags.DoubleSidedSpinnerComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>();
}

}  // namespace engine
