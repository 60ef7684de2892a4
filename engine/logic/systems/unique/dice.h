// A die pays the number that it rolls. Other items can rig it, or make it multiply its neighbours by that number.
#pragma once

#include "engine/foundations/random_provider.h"
#include "engine/logic/systems/base/watcher.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct DiceComponent final : IGameComponent {
  struct DiceState final : IComponentState {
    bool IsRigged = false;
    bool IsMultiplier = false;
  };

  std::int32_t MaxValue = 6;
  // The multiplier is this number times the roll, so a low roll can lower what the neighbours earn.
  platform::Ref<const IValueProvider<float>> MultiplierPower = Constant(0.5f);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DiceComponent>& type);
};

class DiceSystem final : public BaseGameSystem<DiceComponent, IActivateOnSelf> {
 public:
  explicit DiceSystem(IRandomProvider& random) : _random(random) {}

 private:
  void TryActivateOnSelf(IGameSpinContext& context, const DiceComponent& component) override;

  IRandomProvider& _random;
};

// The base of items that change dice. Content must not use them on anything else.
class BaseDiceWatcherComponent : public BaseOnAnyCreatedEntityComponent {
  void AssertMetadataInternal(IAssertTool& assert, platform::Ptr<const IEntityMetadata> entity,
                              platform::Ptr<const platform::Object> source) const final;
};

// The affected dice roll their highest number.
struct RiggedDiceComponent final : BaseDiceWatcherComponent {
  static void Describe(platform::Description<RiggedDiceComponent>& type);
};

class RiggedDiceSystem final : public OnAnyCreatedEntitySystem<RiggedDiceComponent> {
  void PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const RiggedDiceComponent&) override;
};

// The affected dice multiply the cells around them.
struct MultiplierDiceComponent final : BaseDiceWatcherComponent {
  static void Describe(platform::Description<MultiplierDiceComponent>& type);
};

class MultiplierDiceSystem final : public OnAnyCreatedEntitySystem<MultiplierDiceComponent> {
  void PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const MultiplierDiceComponent&) override;
};

}  // namespace engine
