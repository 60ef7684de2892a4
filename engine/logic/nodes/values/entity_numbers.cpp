/*
 * Reads numbers from the entities of a spin, such as counters, coin values and distances. What is
 * read depends on the source and the target of the context, and
 * ForEverySymbolOnBoardAggregateValueProvider builds on that: it evaluates an inner provider once
 * per symbol, with this symbol as the target. TemporaryValueComponentValueProvider implements Get
 * itself, because it also has an answer outside of a spin, while the others implement
 * ExecuteInternal and are handed the spin context.
 */
#include "engine/logic/nodes/values/entity_numbers.h"

#include <fmt/format.h>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/logic/nodes/base/temporary_variable.h"
#include "engine/logic/spin/nesting.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

std::int32_t ForEverySymbolOnBoardAggregateValueProvider::ExecuteInternal(IGameSpinContext& context) const {
  std::int32_t total = 0;
  for (IEntityDecorator& symbol : context.Board()->CurrentSymbols()) {
    // Each symbol gets a context of its own, so the inner provider sees it as the target. If the
    // counters on the board are 2, 0 and 5, CounterValueProvider adds up to 7 here, and
    // CounterValueOrOneProvider to 2 + 1 + 5 = 8. A board without symbols gives 0.
    total += AggregationFunction->Get(context.CreateNewContext(nullptr, symbol));
  }
  return total;
}

std::int32_t CellGeneratedManaValueProvider::ExecuteInternal(IGameSpinContext& context) const {
  // If the result has a fraction, the cast cuts it off towards zero.
  return static_cast<std::int32_t>(context.Target()->Container->Gains.CalculatedResult());
}

std::int32_t EntityManaValueProvider::ExecuteInternal(IGameSpinContext& context) const {
  const IEntityDecorator& target = *context.Target();
  const auto metadata = platform::As<const SymbolEntityMetadata>(target.FindMetadata());
  const auto symbol = platform::As<const Symbol>(target.WrappedEntity());
  // Both are needed below: the metadata holds the base value, and the symbol knows whether it is
  // upgraded.
  if (!metadata || !symbol) {
    throw platform::ArgumentException(
        fmt::format("{0} only works for symbols, but received metadata of type {1}.", "EntityManaValueProvider",
                    target.FindMetadata() ? target.EntityMetadata().Name : ""),
        "context");
  }
  // Has to be a named local, so that it lives until the nested Get below has returned. A temporary
  // would be gone by then.
  const Nesting nesting;  // the worth may depend on the worth of symbols again
  return metadata->GetBaseValue(symbol->References.IsUpgraded()).Get(context);
}

float DistanceValueProvider::ExecuteInternal(IGameSpinContext& context) const {
  const auto& from = context.Source()->Container->Position();
  const auto& to = context.Target()->Container->Position();
  // A distance is never negative, so -1 can't be mistaken for one. It does pass a test such as "at
  // most 2", which a condition built on this number has to take into account.
  return from && to ? static_cast<float>(SimpleVector2Int::Distance(*from, *to)) : -1;
}

std::int32_t CounterValueProvider::ExecuteInternal(IGameSpinContext& context) const {
  return (SelfCounterProvider ? context.Source() : context.Target())->WrappedEntity().Counter();
}

std::int32_t CounterValueOrOneProvider::ExecuteInternal(IGameSpinContext& context) const {
  const std::int32_t counter = context.Target()->WrappedEntity().Counter();
  // As a factor, 1 leaves a product unchanged where 0 would wipe it out. Only 0 is replaced, and a
  // negative counter would pass through.
  return counter == 0 ? 1 : counter;
}

float TemporaryValueComponentValueProvider::Get(const IGameContext& context) const {
  const Ptr<IGameSpinContext> spin = context.AsSpinContext();
  // Leaves before an entity is looked up, since source and target are asked of the spin context.
  if (!spin) return 1;
  // Reads the source by default, whereas CounterValueProvider reads the target by default.
  const auto holder = GetFromSource ? spin->Source() : spin->Target();
  return holder->Components().GetOrCreateState<TemporaryVariableState>().Value;
}

void ForEverySymbolOnBoardAggregateValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                                      Ptr<const Object> source) const {
  assert.AssertIntegrity(AggregationFunction, source, false);
}

// ---- Descriptions

void ForEverySymbolOnBoardAggregateValueProvider::Describe(
    Description<ForEverySymbolOnBoardAggregateValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.ForEverySymbolOnBoardAggregateValueProvider",
             "Varnhold.GameLogic")
      .Member<&ForEverySymbolOnBoardAggregateValueProvider::AggregationFunction>("AggregationFunction");
}

void CellGeneratedManaValueProvider::Describe(Description<CellGeneratedManaValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.CellGeneratedManaValueProvider",
             "Varnhold.GameLogic");
}

void EntityManaValueProvider::Describe(Description<EntityManaValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.EntityManaValueProvider",
             "Varnhold.GameLogic");
}

void DistanceValueProvider::Describe(Description<DistanceValueProvider>& type) {
  // The tag ties this node to the MidSpin state. The other nodes described here carry no such
  // constraint.
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.DistanceValueProvider", "Varnhold.GameLogic")
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

void CounterValueProvider::Describe(Description<CounterValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.CounterValueProvider", "Varnhold.GameLogic")
      .Member<&CounterValueProvider::SelfCounterProvider>("SelfCounterProvider");
}

void CounterValueOrOneProvider::Describe(Description<CounterValueOrOneProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.CounterValueOrOneProvider",
             "Varnhold.GameLogic");
}

void TemporaryValueComponentValueProvider::Describe(Description<TemporaryValueComponentValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.TemporaryValueComponentValueProvider",
             "Varnhold.GameLogic")
      .Member<&TemporaryValueComponentValueProvider::GetFromSource>("GetFromSource");
}

}  // namespace engine
