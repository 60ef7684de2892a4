// Series of like symbols on the board, for items that merge them or reward them.
#pragma once

#include <cstdint>

#include "engine/model/entity/component.h"
#include "engine/model/primitives/constant_providers.h"
#include "platform/core/scratch_list.h"

namespace engine {

class IDebug;

// Makes a symbol wild: it may stand in a series of any other.
class WildSymbolMergableComponent final : public IGameComponent {
 public:
  // For how many members it counts.
  platform::Ref<const IValueProvider<std::int32_t>> MergeSize = Constant(1);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WildSymbolMergableComponent>& type);
};

// Marks components with which a symbol merges by itself.
class IMergingComponent {
 public:
  virtual ~IMergingComponent() = default;
};

// Empty where none was found.
using SymbolSeries = platform::ScratchList<platform::Ptr<IEntityDecorator>>;

// Only symbols to which nothing is happening take part in a series.
class SymbolSeriesController {
 public:
  explicit SymbolSeriesController(IDebug& debug) : _debug(debug) {}

  // Connected through neighbouring cells, and beginning with the item. Shorter than `targetDepth` where a wild symbol
  // counts for the rest.
  SymbolSeries GetSeriesForSymbol(const IGameSpinContext& context, platform::Ptr<IEntityDecorator> item,
                                  std::int32_t targetDepth, bool allowWildSymbol) const;
  // The first ones on the board, which need not include the item.
  SymbolSeries GetSeriesForSymbolNoAdjacency(const IGameSpinContext& context, const IEntityDecorator& item,
                                             std::int32_t targetDepth, bool allowWildSymbol) const;

 private:
  IDebug& _debug;
};

}  // namespace engine
