/*
 * Draws boosters and asks the player which symbols get them. ActivateManually counts the symbols
 * that can take one, collects booster ids and puts them into a new input state that extends the
 * current one. The early returns come before the queue and the event, so an activation without
 * effect leaves no trace in either.
 */
#include "engine/logic/systems/unique/boost_from_inventory.h"

#include "engine/config/run/eligible_symbols.h"
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

void BoostSymbolFromInventorySystem::ActivateManually(IGameSpinContext& context,
                                                      const BoostSymbolFromInventoryComponent& component) {
  const auto eligible = static_cast<std::int32_t>(GetBoostableSymbols(context).size());
  if (eligible == 0) return;

  const auto choice = platform::Make<BoostSymbolInstancesInputState>();
  // Capped so that no pick lacks a symbol: with 2 eligible symbols and 3 picks, 2 boosters are
  // drawn. Zero or less skips the loop and ends at the empty check.
  const std::int32_t amount = std::min(eligible, component.SymbolPicksToBoost->Get(context));
  for (std::int32_t i = 0; i < amount; ++i) {
    // The provider returns an empty id if it finds no booster, and a symbol must not get that.
    const platform::Guid booster = component.BoostersToApply->Get(context);
    if (booster != platform::Guid()) choice->BoosterIds.push_back(booster);
  }
  if (choice->BoosterIds.empty()) return;  // the run could not go on, because there would be no possible answer
  // Counts the ids found, not the draws: 2 draws with one empty id ask for 1 symbol.
  choice->AmountToBoost = static_cast<std::int32_t>(choice->BoosterIds.size());
  context.Game()->InputQueue.ExtendCurrentInputState(choice);
  RegisterComponentEvent(context, component);
}

void BoostSymbolFromInventoryComponent::Describe(platform::Description<BoostSymbolFromInventoryComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.BoostSymbolFromInventoryComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Base<IManuallyActivatedComponent>()
      .Member<&BoostSymbolFromInventoryComponent::BoostersToApply>("BoostersToApply")
      .Member<&BoostSymbolFromInventoryComponent::SymbolPicksToBoost>("SymbolPicksToBoost");
}

}  // namespace engine
