// Sets the counter with which an entity starts, and the counter of a relic after the player has raised its level.
// Listeners for changed counters receive no signal for this.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_kinds.h"

namespace engine {

// A declaration is enough here, because the system below just stores a reference.
class GameMetadataController;

struct StartWithCounterValueComponent final : IGameComponent {
  // Must be set, since the system reads it without a null test. It is evaluated with the created
  // entity as the context's source.
  platform::Ref<const IValueProvider<std::int32_t>> StartingCounterValue;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<StartWithCounterValueComponent>& type);
};

class StartWithCounterValueSystem final : public BaseGameSystem<StartWithCounterValueComponent, IActivateOnCreated> {
  void TryActivateOnCreated(IGameSpinContext& context, const Component& component) override;
};

// A relic reacts to its own level-up, not to that of others: the system looks for this component
// in the metadata of the very relic that was levelled up.
struct SetCounterOnRelicLevelUpComponent final : BaseOutsideOfSpinComponent {
  platform::Ref<const IValueProvider<std::int32_t>> CounterValue;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SetCounterOnRelicLevelUpComponent>& type);
};

// Names no activation interface for its base class, unlike the system above. Its work starts from
// the signal alone.
class SetCounterOnRelicLevelUpSystem final : public BaseGameSystem<SetCounterOnRelicLevelUpComponent>,
                                             public Receives<PermaItemLeveledUpSignal> {
 public:
  // Keeps a reference and no copy, so the metadata controller must outlive this system.
  explicit SetCounterOnRelicLevelUpSystem(const GameMetadataController& content) : _content(content) {}

 private:
  void OnSignalReceived(const PermaItemLeveledUpSignal& signal) override;

  const GameMetadataController& _content;
};

}  // namespace engine
