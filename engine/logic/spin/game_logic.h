// The effects that items have on a run. Systems and actions reach them as `context.Logic()`, which inside a spin is
// the spin's evaluation, and outside of one allows only what makes sense without a board.
#pragma once

#include <cstdint>
#include <optional>

#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

class IBoardContainer;
class IEntityDecorator;
class IGameSpinContext;
class SymbolMetadataReferences;
struct CellHistoryRow;
struct IGameEvent;
struct SimpleVector2Int;

class IGameLogicController {
 public:
  virtual ~IGameLogicController() = default;

  // False for spins that are only tried out, and outside of spins. Events and rows are then dropped, so whoever would
  // make one asks first.
  bool WritesEvents() const { return _writeEvents; }
  virtual void RegisterEvent(IGameSpinContext& context, platform::Ref<const IGameEvent> event) = 0;
  virtual void RegisterHistoryRow(const CellHistoryRow& row) = 0;

  // Without a cell, these act on the one of the context's target.
  virtual void AddValueGain(IGameSpinContext& context, IBoardContainer& cell, std::int64_t value,
                            bool logInHistory) = 0;
  void AddValueGain(IGameSpinContext& context, std::int64_t value, bool logInHistory);
  virtual void MultiplyGain(IGameSpinContext& context, IBoardContainer& cell, float multiplier) = 0;
  void MultiplyGain(IGameSpinContext& context, float multiplier);
  void MultiplyGain(IGameSpinContext& context, SimpleVector2Int position, float multiplier);

  // Of the context's target. Counters and luck grow with the amount staked on the spin.
  virtual void AddToEntityCounter(IGameSpinContext& context, std::int32_t toAdd, bool ignoreSpinInvestment) = 0;
  virtual void IncreaseLuck(IGameSpinContext& context, float amount) = 0;

  // Into the cell that is asked for if it is empty, else into any empty one, else only into the inventory. Absent when
  // nothing was created.
  virtual platform::Ptr<IEntityDecorator> CreateEntity(IGameSpinContext& context,
                                                       const SymbolMetadataReferences& references,
                                                       const std::optional<SimpleVector2Int>& spawnPosition) = 0;
  platform::Ptr<IEntityDecorator> CreateEntity(IGameSpinContext& context, const platform::Guid& toCreate,
                                               const std::optional<SimpleVector2Int>& spawnPosition);
  // The context's target becomes another symbol with the same number and counter. Content that means another symbol
  // altogether sets that back. Absent when it cannot.
  virtual platform::Ptr<IEntityDecorator> TransformEntity(IGameSpinContext& context,
                                                          const platform::Guid& newMetadataId) = 0;
  virtual void Destroy(IGameSpinContext& context, platform::Ptr<IEntityDecorator> toDestroy) = 0;
  // Lets the entity and every other one act on each other now, before it leaves.
  virtual void TryResolveOthers(IGameSpinContext& context, IEntityDecorator& toResolve) = 0;

 protected:
  explicit IGameLogicController(bool writeEvents) : _writeEvents(writeEvents) {}

 private:
  bool _writeEvents;
};

}  // namespace engine
