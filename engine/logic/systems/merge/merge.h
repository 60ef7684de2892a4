// A series of equal symbols becomes one new symbol, in the cell of the symbol whose turn it is.
#pragma once

#include <limits>

#include "engine/logic/nodes/values/entities.h"
#include "engine/logic/spin/symbol_series.h"
#include "engine/logic/systems/base/adjacency.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;
class GameSignalController;

struct MergeComponent final : BaseAdjacencyOptionalComponent, IMergingComponent {
  platform::Ref<const IValueProvider<bool>> AllowWildSymbols = Constant(true);
  platform::Ref<const IValueProvider<std::int32_t>> MergeAmount = Constant(3);
  platform::Ref<const IEntityProvider> MergeToProvider;

  // Merging comes last, so that the symbol's other components run before it is gone.
  int ExecutionOrder() const override { return std::numeric_limits<int>::max(); }
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MergeComponent>& type);

 private:
  void ConvertOlderResult();

  platform::Guid _toMergeTo;  // the member in which older content names the result
};

class MergeSystem final : public BaseGameSystem<MergeComponent, IActivateOnSelf> {
 public:
  MergeSystem(const SymbolSeriesController& series, IDebug& debug, GameSignalController& signals,
              const GameMetadataController& content, const ContentLockerHandler& lockers)
      : _series(series), _debug(debug), _signals(signals), _content(content), _lockers(lockers) {}

 private:
  void TryActivateOnSelf(IGameSpinContext& context, const MergeComponent& component) override;
  bool HasValidTarget(const IGameSpinContext& context, const IEntityProvider& results) const;
  bool IsValidTargetForMerge(const IGameSpinContext& context, const platform::Guid& entityId) const;
  bool ValidateResult(const IGameSpinContext& context, bool allowWildSymbol, const SymbolSeries& series,
                      std::int32_t targetDepth) const;
  void Merge(IGameSpinContext& context, const MergeComponent& component, const SymbolSeries& series);

  const SymbolSeriesController& _series;
  IDebug& _debug;
  GameSignalController& _signals;
  const GameMetadataController& _content;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
