// Series of equal symbols on the board, for items that merge or reward them.
#pragma once

#include <cstdint>

#include "engine/model/entity/component.h"
#include "engine/model/primitives/constant_providers.h"
#include "platform/core/scratch_list.h"

namespace engine {

class IDebug;

// Makes a symbol wild: it can be part of a series of any other type.
class WildSymbolMergableComponent final : public IGameComponent {
 public:
  // The number of members that it counts as.
  platform::Ref<const IValueProvider<std::int32_t>> MergeSize = Constant(1);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WildSymbolMergableComponent>& type);
};

// A marker for components with which a symbol merges by itself.
class IMergingComponent {
 public:
  virtual ~IMergingComponent() = default;
};

// Empty if no series was found.
using SymbolSeries = platform::ScratchList<platform::Ptr<IEntityDecorator>>;

// Only symbols in the regular state can be part of a series.
class SymbolSeriesController {
 public:
  explicit SymbolSeriesController(IDebug& debug) : _debug(debug) {}

  // The symbols are connected through neighbouring cells, and the item is the first one. The series is shorter than
  // `targetDepth` if a wild symbol counts for the rest.
  SymbolSeries GetSeriesForSymbol(const IGameSpinContext& context, platform::Ptr<IEntityDecorator> item,
                                  std::int32_t targetDepth, bool allowWildSymbol) const;
  // The first such symbols on the board. The item need not be among them.
  SymbolSeries GetSeriesForSymbolNoAdjacency(const IGameSpinContext& context, const IEntityDecorator& item,
                                             std::int32_t targetDepth, bool allowWildSymbol) const;

 private:
  IDebug& _debug;
};

}  // namespace engine
