// Actions that take symbols out of the run.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

// Reports success even if the target is indestructible or already gone.
class DestroyAction final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<DestroyAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Destroys the group's members on the board. Its other symbols, and the indestructible ones, are then removed from the
// inventory without an event. Throws for the context of a request.
class DestroyAllEntitiesOfTypeAction final : public BaseAction {
 public:
  platform::Ref<const IEntityGroupProvider> EntityTypesProvider;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DestroyAllEntitiesOfTypeAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Sends no signals and no events. If a board is being evaluated, it keeps its symbols.
class DestroyAllSymbolsFromInventory final : public BaseAction {
 public:
  explicit DestroyAllSymbolsFromInventory(bool confirmAction = false) : _confirmAction(confirmAction) {}

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DestroyAllSymbolsFromInventory>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;

  bool _confirmAction;  // content must set this, so that nobody uses the action by mistake
};

}  // namespace engine
