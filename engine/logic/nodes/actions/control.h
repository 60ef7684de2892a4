// Actions that run other actions: several times, on other targets, or as alternatives.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

enum class EntityTargetType : std::int32_t { Symbols, Items, All };
constexpr auto ValuesOf(EntityTargetType) {
  using enum EntityTargetType;
  return platform::Enumeration<Symbols, Items, All>;
}

// The condition is evaluated again for every pass. If it doesn't hold, only that pass is skipped.
class LoopAction final : public BaseActionContainer {
 public:
  platform::Ref<const IValueProvider<float>> LoopAmount;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<LoopAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Needs a source, and ends when the source is destroyed.
class WhileAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<bool>> Condition;
  platform::Ref<const IGameLogicAction> GameLogicAction;
  std::int32_t MaxIterations = 10;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WhileAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

class TryOrOtherwiseAction final : public BaseSpinAction {
 public:
  platform::Ref<const IGameLogicAction> TryAction;
  platform::Ref<const IGameLogicAction> OtherwiseAction;  // runs when the first action has done nothing

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TryOrOtherwiseAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Runs the action with source and target swapped.
class ActionWithSwappedSelfAndTarget final : public BaseSpinAction {
 public:
  platform::Ref<const IGameLogicAction> Action;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ActionWithSwappedSelfAndTarget>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Runs on the cells row by row. For an empty cell, the target is a stand-in. The condition chooses the cells. Cells
// that are added to the board meanwhile are visited too.
class ForEveryCellAction final : public BaseSpinActionContainer {
 public:
  static void Describe(platform::Description<ForEveryCellAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Runs on the symbols on the board, row by row; the condition chooses among them. Relics are never visited, even if
// EntityType names them.
class ForEveryEntityAction final : public BaseSpinActionContainer {
 public:
  EntityTargetType EntityType = EntityTargetType::Symbols;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ForEveryEntityAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

}  // namespace engine
