// Effects between spins. They change counters, luck and the inventory directly, without events. Effects that need a
// board throw.
#pragma once

#include "engine/contracts/scratch_context.h"
#include "engine/logic/spin/game_logic.h"

namespace engine {

class NonDealGameLogicController final : public IGameLogicController {
 public:
  // All threads share one instance, because it has no state.
  static IGameLogicController& Instance();

 private:
  NonDealGameLogicController() : IGameLogicController(/*writeEvents=*/false) {}

  void RegisterEvent(IGameSpinContext& context, platform::Ref<const IGameEvent> event) override;
  void RegisterHistoryRow(const CellHistoryRow& row) override;
  void AddValueGain(IGameSpinContext& context, IBoardContainer& cell, std::int64_t value, bool logInHistory) override;
  void MultiplyGain(IGameSpinContext& context, IBoardContainer& cell, float multiplier) override;
  void AddToEntityCounter(IGameSpinContext& context, std::int32_t toAdd, bool ignoreSpinInvestment) override;
  void IncreaseLuck(IGameSpinContext& context, float amount) override;
  platform::Ptr<IEntityDecorator> CreateEntity(IGameSpinContext& context, const SymbolMetadataReferences& references,
                                               const std::optional<SimpleVector2Int>& spawnPosition) override;
  platform::Ptr<IEntityDecorator> TransformEntity(IGameSpinContext& context,
                                                  const platform::Guid& newMetadataId) override;
  void Destroy(IGameSpinContext& context, platform::Ptr<IEntityDecorator> toDestroy) override;
  void TryResolveOthers(IGameSpinContext& context, IEntityDecorator& toResolve) override;
};

}  // namespace engine
