// For this spin, the affected items multiply, merge and collect across the whole board.
#pragma once

#include "engine/logic/systems/base/watcher.h"

namespace engine {

class RemoveAdjacencyRequirementComponent final : public BaseOnAnyCreatedEntityComponent {
 public:
  // If true, only items next to the holder are affected.
  bool AdjacencyRequiredForChange = false;

  static void Describe(platform::Description<RemoveAdjacencyRequirementComponent>& type);

 private:
  void AssertMetadataInternal(IAssertTool& assert, platform::Ptr<const IEntityMetadata> entity,
                              platform::Ptr<const platform::Object>) const override;
};

class RemoveAdjacencyRequirementSystem final : public OnAnyCreatedEntitySystem<RemoveAdjacencyRequirementComponent> {
  void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                      const RemoveAdjacencyRequirementComponent& component) override;
};

}  // namespace engine
