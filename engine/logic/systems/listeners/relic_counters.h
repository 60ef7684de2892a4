// Relics that count events of a run. Their other components use the count.
//
// For destroyed entities, the counter changes as for any effect in a spin: it grows with the stake and sends a signal.
// All other changes send none.
#pragma once

#include <optional>

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/logic/systems/listeners/relic_listener.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

// What the counting components have in common is only the amount. When to count is decided by the
// system of each derived component and by the conditions that some of them add.
struct BaseIncreaseCounterComponent : BaseOutsideOfSpinComponent {
  // Added once per counted event, so by default the counter goes up by one. A negative amount
  // counts down.
  platform::Ref<const IValueProvider<std::int32_t>> IncreaseAmount = Constant(1);

  static void Describe(platform::Description<BaseIncreaseCounterComponent>& type);
};

// Has no conditions: any destroyed entity counts, whatever its type.
struct IncreaseCounterOnEntityDestroyedListenerComponent final : BaseIncreaseCounterComponent {
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IncreaseCounterOnEntityDestroyedListenerComponent>& type);
};

// Not a RelicListenerSystem, because it needs the relics as they lie on the board, together with
// the logic of the spin in which the entity was destroyed.
class IncreaseCounterOnEntityDestroyedListenerSystem final
    : public BaseGameSystem<IncreaseCounterOnEntityDestroyedListenerComponent>,
      public Receives<EntityDestroyedSignal> {
  void OnSignalReceived(const EntityDestroyedSignal& signal) override;
};

// The conditions are joined by "and": the picker type, the rarity and the group must all fit
// before a pick counts.
struct IncreaseCounterOnEntityPickerSelectedListenerComponent final : BaseIncreaseCounterComponent {
  // Must not be empty. It is compared with the type of the picker, not with the picked entity.
  platform::OrderedSet<EntityType> ActivateOnPickerTypes;
  // If the set is absent, all rarities count. If it is empty, none do.
  std::optional<platform::OrderedSet<RarityType>> ActivateOnSelectedEntityRarities{std::in_place};
  // May be absent, and then the group doesn't matter.
  platform::Ref<const IEntityGroupProvider> EntityGroupFilter;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IncreaseCounterOnEntityPickerSelectedListenerComponent>& type);
};

// Receives the same signal as the system for skips, but reacts only if an entity was picked.
class IncreaseCounterOnEntityPickerSelectedListenerSystem final
    : public RelicListenerSystem<IncreaseCounterOnEntityPickerSelectedListenerComponent, EntityPickedSignal> {
  void Hear(const EntityPickedSignal& signal, Relic& relic, const Component& component) override;
};

// Has no rarity or group to check, since a skip leaves no entity to look at.
struct IncreaseCounterOnPickerSkippedListenerComponent final : BaseIncreaseCounterComponent {
  // Holds a set despite its singular name, and must not be empty. A skip counts if the picker's
  // type is in it.
  platform::OrderedSet<EntityType> ActivateOnPickerType;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IncreaseCounterOnPickerSkippedListenerComponent>& type);
};

// Reacts only to pick signals that come without an entity.
class IncreaseCounterOnPickerSkippedListenerSystem final
    : public RelicListenerSystem<IncreaseCounterOnPickerSkippedListenerComponent, EntityPickedSignal> {
  void Hear(const EntityPickedSignal& signal, Relic& relic, const Component& component) override;
};

// Counts ended spins, either all of them or those for which the condition holds.
struct IncreaseCounterOnSpinEndedComponent final : BaseIncreaseCounterComponent {
  platform::Ref<const BaseConditional> Conditional;  // evaluated with an empty board

  static void Describe(platform::Description<IncreaseCounterOnSpinEndedComponent>& type);
};

// Asks the condition once per component and signal, before the amount is evaluated.
class IncreaseCounterOnSpinEndedSystem final
    : public RelicListenerSystem<IncreaseCounterOnSpinEndedComponent, SpinEndedSignal> {
  void Hear(const SpinEndedSignal& signal, Relic& relic, const Component& component) override;
};

// Counts the symbols that the player removes with a token.
struct IncreaseCounterOnSymbolRemovedComponent final : BaseIncreaseCounterComponent {
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IncreaseCounterOnSymbolRemovedComponent>& type);
};

// Applies no test to the removed entity, so the amount is added for each signal.
class IncreaseCounterOnSymbolRemovedSystem final
    : public RelicListenerSystem<IncreaseCounterOnSymbolRemovedComponent, EntityRemovedSignal> {
  void Hear(const EntityRemovedSignal& signal, Relic& relic, const Component& component) override;
};

}  // namespace engine
