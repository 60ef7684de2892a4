// Items that, before the spin, do something to every entity of a group that is on the board: rig the dice, make symbols
// wild, raise their chances.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"
#include "platform/core/function_ref.h"

namespace engine {

class BaseOnAnyCreatedEntityComponent : public IGameComponent {
 public:
  // Every entity where it is absent.
  platform::Ref<const IEntityGroupProvider> ToActivatedOn;

  // Symbols row by row, then the relics in effect; the holder too. A failure concerns one entity only.
  void ForEachWatchedEntity(IGameSpinContext& context, platform::FunctionRef<void(IEntityDecorator&)> act) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseOnAnyCreatedEntityComponent>& type);

 protected:
  // Whether the effect makes sense on an entity that it may reach.
  virtual void AssertMetadataInternal(IAssertTool&, platform::Ptr<const IEntityMetadata>,
                                      platform::Ptr<const platform::Object>) const {}
};

template <class T>
class OnAnyCreatedEntitySystem : public BaseGameSystem<T, IActivatePreSpin> {
  void TryActivatePreSpin(IGameSpinContext& context, const T& component) final {
    component.ForEachWatchedEntity(context,
                                   [&](IEntityDecorator& entity) { PerformLogicOn(context, entity, component); });
  }

  // The context is the holder's own.
  virtual void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity, const T& component) = 0;
};

}  // namespace engine
