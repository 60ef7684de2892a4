/*
 * Turns signals of a run into changes of the counters on its relics. Picks, skips, ended spins and
 * removals reach a Hear through RelicListenerSystem, which calls it once for each matching
 * component; once the conditions hold, IncreaseCounter writes the sum straight to the relic.
 * Destructions take another path: their system goes through the relics on the board itself and
 * hands the amount to the logic of the spin. On both paths the amount comes from a provider that
 * is asked again for each event that counts.
 */
#include "engine/logic/systems/listeners/relic_counters.h"

#include "engine/contracts/scratch_context.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// If the sum is below zero, the counter stays as it is.
void IncreaseCounter(const IGameSpinContext& ofRelic, const BaseIncreaseCounterComponent& component) {
  // The counter belongs to the source of the context, so callers must pass a context that was made
  // for the relic.
  BaseEntity& relic = ofRelic.Source()->WrappedEntity();
  // The provider is asked before the counter is written, so an amount that depends on the counter
  // sees the old value. With a counter of 2, an amount of 3 gives 5, while -3 gives -1 and so
  // leaves 2, not 0.
  relic.SetCounter(relic.Counter() + component.IncreaseAmount->Get(ofRelic));
}

}  // namespace

// Gives no name, unlike the components derived from it, which name themselves and take over the
// amount through Base.
void BaseIncreaseCounterComponent::Describe(platform::Description<BaseIncreaseCounterComponent>& type) {
  type.Base<BaseOutsideOfSpinComponent>().Member<&BaseIncreaseCounterComponent::IncreaseAmount>("IncreaseAmount");
}

// ---- Destructions

void IncreaseCounterOnEntityDestroyedListenerSystem::OnSignalReceived(const EntityDestroyedSignal& signal) {
  IGameSpinContext& destruction = signal.Context;
  IGameLogicController& logic = destruction.Logic();
  const auto& slots = destruction.Board()->Relics();
  // Goes by index and reads the size again on each pass, because the counter change below can set
  // off receivers while the loop is still running. An iterator could become invalid if they
  // changed the list.
  for (std::size_t i = 0; i < slots.size(); ++i) {
    const Ptr<IEntityDecorator> relic = slots[i]->Entity;
    // Slots can be empty. Whether a relic is in effect is checked only when its turn comes, so
    // what happened to it earlier in the same loop is taken into account.
    if (!relic || !relic->WrappedEntity().InEffect) continue;
    // A relic with two of these components counts the same destruction twice.
    relic->Components().ForEach<Component>(false, [&](const Component& component) {
      // Uses the effects of the current spin, because receivers of the change need them.
      IGameSpinContext& ofRelic = destruction.Container()
                                      .GetInstance<GameSpinContextProvider>()
                                      .CreateFromGameContext(destruction, logic)
                                      .CreateNewContext(relic, relic);
      // Goes through the logic and not through IncreaseCounter, which would change the number
      // without telling the receivers and without regard to the stake.
      logic.AddToEntityCounter(ofRelic, component.IncreaseAmount->Get(ofRelic), /*ignoreSpinInvestment=*/false);
    });
  }
}

void IncreaseCounterOnEntityDestroyedListenerComponent::AssertSetupValidity(IAssertTool& assert,
                                                                            IGameContainer& container,
                                                                            Ptr<const Object> source) const {
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  // The base of the counters has no check of its own, so the amount is checked here. It starts as
  // 1 and can be missing only if it was cleared.
  assert.AssertIntegrity(IncreaseAmount, source, false);
}

void IncreaseCounterOnEntityDestroyedListenerComponent::Describe(
    platform::Description<IncreaseCounterOnEntityDestroyedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.IncreaseCounterOnEntityDestroyedListenerComponent",
             "Varnhold.GameLogic")
      .Base<BaseIncreaseCounterComponent>();
}

// ---- Picks

void IncreaseCounterOnEntityPickerSelectedListenerSystem::Hear(const EntityPickedSignal& signal, Relic& relic,
                                                               const Component& component) {
  // An empty pick means that the player skipped. It is left to the system for skips, which
  // receives the same signal.
  const Ptr<IEntityDecorator> picked = signal.PickedEntity;
  // This is the entity type of the picker, not a property of the entity that was taken from it.
  if (!picked || !component.ActivateOnPickerTypes.Contains(signal.InputState.PickMetadata->EntityType())) return;
  const auto& rarities = component.ActivateOnSelectedEntityRarities;
  // The optional and the set are tested separately. A component whose rarities were never set
  // holds an empty set and counts nothing; only an absent set lets all rarities through.
  if (rarities && !rarities->Contains(picked->EntityMetadata().Rarity)) return;
  // The filter is optional: without one, entities of any group count.
  if (component.EntityGroupFilter && !component.EntityGroupFilter->Contains(signal.Context, picked->TypeId())) return;
  IncreaseCounter(CreateScratchContext(signal.Context, relic), component);
}

void IncreaseCounterOnEntityPickerSelectedListenerComponent::AssertSetupValidity(IAssertTool& assert,
                                                                                 IGameContainer& container,
                                                                                 Ptr<const Object> source) const {
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(IncreaseAmount, "IncreaseAmount can't be empty", source);
  // With no picker types, Hear would turn down all picks and the relic would never count.
  assert.IsNotNullOrEmpty(ActivateOnPickerTypes, "Cannot be null", source);
  // The last argument differs from the one for the amount because Hear can do without a filter,
  // but not without an amount.
  assert.AssertIntegrity(EntityGroupFilter, source, true);
  assert.AssertIntegrity(IncreaseAmount, source, false);
}

void IncreaseCounterOnEntityPickerSelectedListenerComponent::Describe(
    platform::Description<IncreaseCounterOnEntityPickerSelectedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.IncreaseCounterOnEntityPickerSelectedListenerComponent",
             "Varnhold.GameLogic")
      .Base<BaseIncreaseCounterComponent>()
      .Member<&IncreaseCounterOnEntityPickerSelectedListenerComponent::ActivateOnPickerTypes>("ActivateOnPickerTypes")
      .Member<&IncreaseCounterOnEntityPickerSelectedListenerComponent::ActivateOnSelectedEntityRarities>(
          "ActivateOnSelectedEntityRarities")
      .Member<&IncreaseCounterOnEntityPickerSelectedListenerComponent::EntityGroupFilter>("EntityGroupFilter");
}

// ---- Skips

void IncreaseCounterOnPickerSkippedListenerSystem::Hear(const EntityPickedSignal& signal, Relic& relic,
                                                        const Component& component) {
  // Goes on only if nothing was picked and the picker is of a listed type. The first test is the
  // reverse of the one for picks, so a single signal can't count as both.
  if (signal.PickedEntity || !component.ActivateOnPickerType.Contains(signal.InputState.PickMetadata->EntityType())) {
    return;
  }
  IncreaseCounter(CreateScratchContext(signal.Context, relic), component);
}

void IncreaseCounterOnPickerSkippedListenerComponent::AssertSetupValidity(IAssertTool& assert,
                                                                          IGameContainer& container,
                                                                          Ptr<const Object> source) const {
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(IncreaseAmount, "IncreaseAmount can't be empty", source);
  assert.AssertIntegrity(IncreaseAmount, source, false);
  // An empty set is not null, so it needs this check of its own. It would match no picker, and the
  // counter would never move.
  assert.IsFalse(ActivateOnPickerType.IsEmpty(), "ActivateOnPickerType can't be empty", source);
}

void IncreaseCounterOnPickerSkippedListenerComponent::Describe(
    platform::Description<IncreaseCounterOnPickerSkippedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.IncreaseCounterOnPickerSkippedListenerComponent",
             "Varnhold.GameLogic")
      .Base<BaseIncreaseCounterComponent>()
      .Member<&IncreaseCounterOnPickerSkippedListenerComponent::ActivateOnPickerType>("ActivateOnPickerType");
}

// ---- Spins

void IncreaseCounterOnSpinEndedSystem::Hear(const SpinEndedSignal& signal, Relic& relic, const Component& component) {
  // The condition and the amount share this context, so both are evaluated for the same relic.
  const IGameSpinContext& ofRelic = CreateScratchContext(signal.Context, relic);
  // Without a condition, all ended spins count. The amount is asked for only after the condition
  // has passed.
  if (!component.Conditional || component.Conditional->Get(ofRelic)) IncreaseCounter(ofRelic, component);
}

void IncreaseCounterOnSpinEndedComponent::Describe(platform::Description<IncreaseCounterOnSpinEndedComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.IncreaseCounterOnSpinEndedComponent", "Varnhold.GameLogic")
      .Base<BaseIncreaseCounterComponent>()
      .Member<&IncreaseCounterOnSpinEndedComponent::Conditional>("Conditional");
}

// ---- Removals

void IncreaseCounterOnSymbolRemovedSystem::Hear(const EntityRemovedSignal& signal, Relic& relic,
                                                const Component& component) {
  // There is nothing to filter by: whatever was removed, the signal counts once for each
  // component.
  IncreaseCounter(CreateScratchContext(signal.Context, relic), component);
}

void IncreaseCounterOnSymbolRemovedComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                                  Ptr<const Object> source) const {
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(IncreaseAmount, "IncreaseAmount can't be empty", source);
  assert.AssertIntegrity(IncreaseAmount, source, false);
}

void IncreaseCounterOnSymbolRemovedComponent::Describe(
    platform::Description<IncreaseCounterOnSymbolRemovedComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.IncreaseCounterOnSymbolRemovedComponent",
             "Varnhold.GameLogic")
      .Base<BaseIncreaseCounterComponent>();
}

}  // namespace engine
