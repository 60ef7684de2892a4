// Numbers read off the entities of a spin. They throw where the entity that they read is absent.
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

// What the target's cell has earned so far, with its multipliers.
struct CellGeneratedManaValueProvider final : BaseSpinValueProvider<std::int32_t> {
  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<CellGeneratedManaValueProvider>& type);
};

// The target's own worth. Throws for anything but a symbol.
struct EntityManaValueProvider final : BaseSpinValueProvider<std::int32_t> {
  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<EntityManaValueProvider>& type);
};

// Steps from the source to the target; -1 where either is a relic. Throws for one that was never on the board.
struct DistanceValueProvider final : BaseSpinValueProvider<float> {
  float ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<DistanceValueProvider>& type);
};

struct CounterValueProvider final : BaseSpinValueProvider<std::int32_t> {
  bool SelfCounterProvider = false;  // the source's rather than the target's

  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<CounterValueProvider>& type);
};

// The target's counter, but 1 in place of 0.
struct CounterValueOrOneProvider final : BaseSpinValueProvider<std::int32_t> {
  std::int32_t ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<CounterValueOrOneProvider>& type);
};

// What the acting item has noted on the entity in this spin, and 0 before that. Outside of a spin it is 1.
struct TemporaryValueComponentValueProvider final : IValueProvider<float> {
  bool GetFromSource = true;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<TemporaryValueComponentValueProvider>& type);
};

}  // namespace engine
