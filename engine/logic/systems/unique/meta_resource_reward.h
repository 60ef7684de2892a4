// Counts down in every spin with the item on the board. At 0 it pays the player a currency that is kept after the run,
// and the item is destroyed.
#pragma once

#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/meta_components.h"

namespace engine {

struct MetaGameResourceRewardComponent final : SharedPoolLimitedComponent {
  // The data of the event that it has paid.
  struct ComplexEventData {
    MetaGameResourceType ResourceType;
    std::int32_t Amount;
  };

  // Only its amount and currency are used; the action itself is not run.
  platform::Ref<const engine::AddCurrencyAction> AddCurrencyAction;
  platform::Ref<const IValueProvider<std::int32_t>> StartingCounter;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MetaGameResourceRewardComponent>& type);
};

class MetaGameResourceRewardSystem final
    : public BaseGameSystem<MetaGameResourceRewardComponent, IActivateOnCreated, IActivateOnPostSpin> {
  void TryActivateOnCreated(IGameSpinContext& context, const Component& component) override;
  void TryActivateOnPostSpin(IGameSpinContext& context, const Component& component) override;
};

}  // namespace engine
