/*
 * Writes counters straight to entities at two moments: when an entity is created, and when a
 * level-up is signalled for a relic that the player owns. The first case finds all it needs in the
 * activation context. The second starts from a type id, so it has to look up the owned relic in
 * the inventory and the component in the metadata before it can evaluate the value.
 */
#include "engine/logic/systems/counter/starting_counter.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/scratch_context.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void StartWithCounterValueSystem::TryActivateOnCreated(IGameSpinContext& context, const Component& component) {
  // Replaces the counter instead of adding to it: a value of 4 gives 4, whatever was there before.
  context.Source()->WrappedEntity().SetCounter(component.StartingCounterValue->Get(context));
}

void StartWithCounterValueComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  assert.AssertIntegrity(StartingCounterValue, source, false);
}

void StartWithCounterValueComponent::Describe(platform::Description<StartWithCounterValueComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Counter.StartWithCounterValueComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&StartWithCounterValueComponent::StartingCounterValue>("StartingCounterValue");
}

void SetCounterOnRelicLevelUpSystem::OnSignalReceived(const PermaItemLeveledUpSignal& signal) {
  if (!signal.Context.Game()) return;
  const auto& relics = signal.Context.Game()->Inventory.Relics();
  // Stops at the first relic of this type. If the player doesn't own one, nothing happens.
  const auto relic = std::ranges::find(relics, signal.AffectedEntity, &Relic::TypeId);
  if (relic == relics.end()) return;
  // The component comes from the metadata, not from the owned relic. The lookup result is
  // dereferenced at once, so the metadata must know the id of every relic in the inventory.
  const auto component = _content.GetRelicById(signal.AffectedEntity)->Components->Get<Component>(true);
  // Needs the relic's own context, because the value is probably one of the relic's parameters.
  if (component) (*relic)->SetCounter(component->CounterValue->Get(CreateScratchContext(signal.Context, **relic)));
}

void SetCounterOnRelicLevelUpComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                            Ptr<const Object> source) const {
  // This override hides the base version, so the base checks have to be called explicitly.
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(CounterValue, source, false);
}

void SetCounterOnRelicLevelUpComponent::Describe(platform::Description<SetCounterOnRelicLevelUpComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Counter.SetCounterOnRelicLevelUpComponent", "Varnhold.GameLogic")
      .Base<BaseOutsideOfSpinComponent>()
      .Member<&SetCounterOnRelicLevelUpComponent::CounterValue>("CounterValue");
}

}  // namespace engine
