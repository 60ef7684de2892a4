// Multiplies the entities of a group: only the neighbours, or all on the board.
#pragma once

#include "engine/logic/systems/base/adjacency.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct MultiplyOtherComponent final : BaseAdjacencyOptionalComponent {
  platform::Ref<const IEntityGroupProvider> TargetEntities;
  platform::Ref<const IValueProvider<float>> Value;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MultiplyOtherComponent>& type);
};

class MultiplyOtherSystem final : public BaseGameSystem<MultiplyOtherComponent, IActivateOnOther> {
  // Answers from the component's flag alone, since no context is at hand. The decision for a
  // particular target is made by Reaches in TryActivateOnOther.
  bool ReachesNeighborsOnly(const MultiplyOtherComponent& component) const override {
    return component.RequiresAdjacency;
  }
  // Returns the same group that TryActivateOnOther tests, so both must be changed together if the
  // choice of targets ever depends on more than this member.
  platform::Ptr<const IEntityGroupProvider> TargetsOf(const MultiplyOtherComponent& component) const override {
    return component.TargetEntities;
  }
  void TryActivateOnOther(IGameSpinContext& context, const MultiplyOtherComponent& component) override;
};

}  // namespace engine
