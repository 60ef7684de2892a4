// The base of items that, before the spin, change every entity of a group that is on the board: they rig dice, make
// symbols wild, or raise chances.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"
#include "platform/core/function_ref.h"

namespace engine {

class BaseOnAnyCreatedEntityComponent : public IGameComponent {
 public:
  // If it is absent, all entities are changed.
  platform::Ref<const IEntityGroupProvider> ToActivatedOn;

  // Visits the symbols row by row, and then the relics in effect, including the holder of this component. If one entity
  // fails, the others are still visited.
  void ForEachWatchedEntity(IGameSpinContext& context, platform::FunctionRef<void(IEntityDecorator&)> act) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseOnAnyCreatedEntityComponent>& type);

 protected:
  // Checks that the effect makes sense for an entity that it may reach.
  virtual void AssertMetadataInternal(IAssertTool&, platform::Ptr<const IEntityMetadata>,
                                      platform::Ptr<const platform::Object>) const {}
};

template <class T>
class OnAnyCreatedEntitySystem : public BaseGameSystem<T, IActivatePreSpin> {
  void TryActivatePreSpin(IGameSpinContext& context, const T& component) final {
    component.ForEachWatchedEntity(context,
                                   [&](IEntityDecorator& entity) { PerformLogicOn(context, entity, component); });
  }

  // The context's source and target are the holder of the component, not `entity`.
  virtual void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity, const T& component) = 0;
};

}  // namespace engine
