// Relics that give something for completed stages: a picker, or tokens.
#pragma once

#include <optional>

#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/contracts/signals.h"
#include "engine/logic/systems/listeners/relic_listener.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

// The interval belongs to the relic, but the stages are those of the run, so a relic picked after
// stage 4 with an interval of 5 gives its first picker at stage 5.
struct AddEntityPickerEveryStageCompletionComponent final : BaseOutsideOfSpinComponent {
  // Must be present, although it is optional by type: the setup check asks for it, and building
  // the picker reads it.
  std::optional<EntityPickMetadataEditorProxy> PickMetadata;
  // Counted from the start of the run; 0 means never.
  platform::Ref<const IValueProvider<std::int32_t>> EveryStageAmount;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddEntityPickerEveryStageCompletionComponent>& type);
};

// Only queues the picker; the choice itself is made later, when the input queue gets to it.
class AddEntityPickerEveryStageCompletionSystem final
    : public RelicListenerSystem<AddEntityPickerEveryStageCompletionComponent, StageCompletedSignal> {
  void Hear(const StageCompletedSignal& signal, Relic& relic, const Component& component) override;
};

// Gives no tokens of a kind that is switched off in the run.
struct AddTokensOnStageCompletedListenerComponent final : BaseOutsideOfSpinComponent {
  // The type is written with its namespace because the member has the same name and hides it. Only
  // remove and reroll tokens are accepted.
  std::optional<engine::TokenType> TokenType;
  // Given for each completed stage, with no interval.
  platform::Ref<const IValueProvider<std::int32_t>> IncreaseAmount = Constant(1);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddTokensOnStageCompletedListenerComponent>& type);
};

// Keeps no state: the tokens go into the inventory of the run.
class AddTokensOnStageCompletedPaidListenerSystem final
    : public RelicListenerSystem<AddTokensOnStageCompletedListenerComponent, StageCompletedSignal> {
  void Hear(const StageCompletedSignal& signal, Relic& relic, const Component& component) override;
};

}  // namespace engine
