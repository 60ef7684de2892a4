#include "engine/logic/systems/listeners/transform_to_destroyed.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

void TransformToDestroyedSymbolSystem::OnSignalReceived(const EntityDestroyedSignal& signal) {
  const auto metadata = platform::As<const SymbolEntityMetadata>(signal.DestroyedEntity.FindMetadata());
  // Symbols that the player cannot remove are left out, because the player could not get rid of the result.
  if (!metadata || metadata->RemovalType != SymbolRemovalType::Default) return;
  // The loot goblin is left out, because it would come without its loot. Symbols that a run gets only once are left
  // out, because two holders of this component could both turn into one.
  const EntityGameComponentController& components = metadata->GetComponents(false);
  if (components.Has<LootGoblinComponent>(true) || components.Has<OnePerGameComponent>(true)) return;
  _destroyedSymbols.push_back(metadata->Id);
}

void TransformToDestroyedSymbolSystem::TryActivateOnPostSpin(IGameSpinContext& context, const Component& component) {
  // A holder that turns into its own type draws again. So there must be another type to draw, or this would never end.
  if (std::ranges::count(_destroyedSymbols, context.Source()->TypeId()) == std::ssize(_destroyedSymbols)) return;
  RegisterComponentEvent(context, component);
  const platform::Guid typeId = _random.PickOne(_destroyedSymbols);  // a copy, because the list may grow meanwhile
  context.Logic().TransformEntity(context, typeId);
}

void TransformToDestroyedSymbolComponent::Describe(platform::Description<TransformToDestroyedSymbolComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.TransformToDestroyedSymbolComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>();
}

}  // namespace engine
