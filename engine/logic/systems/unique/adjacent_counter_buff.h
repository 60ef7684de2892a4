// Items that change their neighbours' counters change them by that much more. Buffs don't add up: the last one counts.
#pragma once

#include "engine/logic/systems/base/watcher.h"

namespace engine {

struct BuffChangeAdjacentCounterComponent final : BaseOnAnyCreatedEntityComponent {
  platform::Ref<const IValueProvider<std::int32_t>> BuffAmount;

  static void Describe(platform::Description<BuffChangeAdjacentCounterComponent>& type);

 private:
  void AssertMetadataInternal(IAssertTool& assert, platform::Ptr<const IEntityMetadata> entity,
                              platform::Ptr<const platform::Object> source) const override;
};

class BuffChangeAdjacentCounterSystem final : public OnAnyCreatedEntitySystem<BuffChangeAdjacentCounterComponent> {
  void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity, const Component& component) override;
};

}  // namespace engine
