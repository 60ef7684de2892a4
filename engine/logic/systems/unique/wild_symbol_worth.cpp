#include "engine/logic/systems/unique/wild_symbol_worth.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/base/surroundings.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// The multipliers of other wild items are ignored.
std::int64_t WorthOf(const Cell& cell) {
  const bool isWild = cell.Entity && cell.Entity->Components().Has<WildSymbolWorthComponent>(true);
  return isWild ? cell.Gains.BaseValue : cell.Gains.CalculatedResult();
}

}  // namespace

void WildSymbolWorthSystem::TryActivateOnPostSpin(IGameSpinContext& context,
                                                  const WildSymbolWorthComponent& component) {
  const CellList cells = CellsAroundSource(context);
  LetThemFinish(context, cells);

  const auto best = std::ranges::max_element(cells, {}, [](const Cell* cell) { return WorthOf(*cell); });
  const std::int64_t worth = best == cells.end() ? 0 : WorthOf(**best);
  if (worth <= 0) return;
  context.Logic().AddValueGain(context, worth, /*logInHistory=*/true);
  RegisterComponentEvent(context, component, std::array{*best});
}

void AddWildSymbolSystem::PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const AddWildSymbolComponent&) {
  entity.Components().Add(_wildness);
}

void WildSymbolWorthComponent::Describe(platform::Description<WildSymbolWorthComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.WildSymbolWorthComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>();
}

void AddWildSymbolComponent::Describe(platform::Description<AddWildSymbolComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.AddWildSymbolComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>();
}

}  // namespace engine
