// Numbers that are read from the entities of a spin. They throw when the entity that they read is absent.
#pragma once

#include <cstdint>

#include "engine/logic/nodes/base/node.h"

namespace engine {

// The sum of a value with each symbol on the board as its target, row by row.
struct ForEverySymbolOnBoardAggregateValueProvider final : BaseSpinValueProvider<std::int32_t> {
  platform::Ref<const IValueProvider<std::int32_t>> AggregationFunction;

  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ForEverySymbolOnBoardAggregateValueProvider>& type);
};

// The coins that the target's cell has earned so far, with its multipliers.
struct CellGeneratedManaValueProvider final : BaseSpinValueProvider<std::int32_t> {
  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<CellGeneratedManaValueProvider>& type);
};

// The target's own value in coins. Throws if the target is not a symbol.
struct EntityManaValueProvider final : BaseSpinValueProvider<std::int32_t> {
  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<EntityManaValueProvider>& type);
};

// The number of steps from the source to the target, or -1 if either is a relic. Throws for a symbol that was never on
// the board.
struct DistanceValueProvider final : BaseSpinValueProvider<float> {
  float ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<DistanceValueProvider>& type);
};

struct CounterValueProvider final : BaseSpinValueProvider<std::int32_t> {
  bool SelfCounterProvider = false;  // reads the source's counter instead of the target's

  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<CounterValueProvider>& type);
};

// The target's counter, or 1 if that is 0.
struct CounterValueOrOneProvider final : BaseSpinValueProvider<std::int32_t> {
  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<CounterValueOrOneProvider>& type);
};

// The number that SetTemporaryVariableAction has stored on the entity in this spin, or 0 if there is none. Outside of a
// spin it is 1.
struct TemporaryValueComponentValueProvider final : IValueProvider<float> {
  bool GetFromSource = true;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<TemporaryValueComponentValueProvider>& type);
};

}  // namespace engine
