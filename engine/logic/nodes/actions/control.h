// Actions that say how often, on whom, and instead of what other actions run.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

enum class EntityTargetType : std::int32_t { Symbols, Items, All };
constexpr auto ValuesOf(EntityTargetType) {
  using enum EntityTargetType;
  return platform::Enumeration<Symbols, Items, All>;
}

// The condition is asked anew for every pass, and one that fails skips only that pass.
class LoopAction final : public BaseActionContainer {
 public:
  platform::Ref<const IValueProvider<float>> LoopAmount;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<LoopAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Needs a source, and ends when that is destroyed.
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
  platform::Ref<const IGameLogicAction> OtherwiseAction;  // when the first has done nothing

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TryOrOtherwiseAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// The target acts on the source.
class ActionWithSwappedSelfAndTarget final : public BaseSpinAction {
 public:
  platform::Ref<const IGameLogicAction> Action;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ActionWithSwappedSelfAndTarget>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Row by row, with a stand-in as the target where a cell is empty. The condition chooses the cells. Cells that the
// board gains on the way are reached too.
class ForEveryCellAction final : public BaseSpinActionContainer {
 public:
  static void Describe(platform::Description<ForEveryCellAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Row by row over the symbols on the board; the condition chooses among them. Relics are never visited, whatever the
// type says.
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
