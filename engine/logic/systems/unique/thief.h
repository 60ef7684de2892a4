// Lowers the counters of certain neighbours by 1, and pays in every spin for everything that it has taken.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/logic/systems/base/watcher.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct ThiefComponent final : IGameComponent, ICounterUp {
  struct ThiefState final : IComponentState {
    std::int32_t CounterIncreaseBonus = 0;
  };

  platform::Ref<const IEntityGroupProvider> Targets;
  platform::Ref<const IValueProvider<std::int32_t>> CurrencyPerCounter = Constant(6);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ThiefComponent>& type);
};

class ThiefSystem final : public BaseGameSystem<ThiefComponent, IActivateOnOther, IActivateOnPostSpin> {
  bool ReachesNeighborsOnly(const ThiefComponent&) const override { return true; }
  void TryActivateOnOther(IGameSpinContext& context, const ThiefComponent& component) override;
  void TryActivateOnPostSpin(IGameSpinContext& context, const ThiefComponent& component) override;
};

// Thieves gain this much more from each theft. Their victims lose no more.
struct ThiefCollectBonusComponent final : BaseOnAnyCreatedEntityComponent {
  platform::Ref<const IValueProvider<std::int32_t>> BonusAmount = Constant(1);

  static void Describe(platform::Description<ThiefCollectBonusComponent>& type);

 private:
  void AssertMetadataInternal(IAssertTool& assert, platform::Ptr<const IEntityMetadata> entity,
                              platform::Ptr<const platform::Object> source) const override;
};

class ThiefCollectBonusSystem final : public OnAnyCreatedEntitySystem<ThiefCollectBonusComponent> {
  void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity, const Component& component) override;
};

}  // namespace engine
