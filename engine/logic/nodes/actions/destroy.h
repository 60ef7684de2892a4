// Actions that take symbols out of the run.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

// Counts as having acted also where the target is indestructible or gone already.
class DestroyAction final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<DestroyAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Destroys the group's members on the board. Its other symbols, and the indestructible ones, then leave the inventory
// without a word. Throws for the context of a request.
class DestroyAllEntitiesOfTypeAction final : public BaseAction {
 public:
  platform::Ref<const IEntityGroupProvider> EntityTypesProvider;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DestroyAllEntitiesOfTypeAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Nobody is told, and a board that is being evaluated keeps its symbols.
class DestroyAllSymbolsFromInventory final : public BaseAction {
 public:
  explicit DestroyAllSymbolsFromInventory(bool confirmAction = false) : _confirmAction(confirmAction) {}

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DestroyAllSymbolsFromInventory>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;

  bool _confirmAction;  // content must say that it means it
};

}  // namespace engine
