// The effects that items have on a run. Systems and actions reach them through `context.Logic()`. During a spin that is
// the spin's evaluation. Outside of spins it allows only effects that need no board.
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

  // False for simulated spins and outside of spins. Events and history rows are dropped then, so check this before
  // creating one.
  bool WritesEvents() const { return _writeEvents; }
  virtual void RegisterEvent(IGameSpinContext& context, platform::Ref<const IGameEvent> event) = 0;
  virtual void RegisterHistoryRow(const CellHistoryRow& row) = 0;

  // The overloads without a cell change the cell of the context's target.
  virtual void AddValueGain(IGameSpinContext& context, IBoardContainer& cell, std::int64_t value,
                            bool logInHistory) = 0;
  void AddValueGain(IGameSpinContext& context, std::int64_t value, bool logInHistory);
  virtual void MultiplyGain(IGameSpinContext& context, IBoardContainer& cell, float multiplier) = 0;
  void MultiplyGain(IGameSpinContext& context, float multiplier);
  void MultiplyGain(IGameSpinContext& context, SimpleVector2Int position, float multiplier);

  // Changes the counter of the context's target. Changes of counters and luck grow with the stake.
  virtual void AddToEntityCounter(IGameSpinContext& context, std::int32_t toAdd, bool ignoreSpinInvestment) = 0;
  virtual void IncreaseLuck(IGameSpinContext& context, float amount) = 0;

  // Puts the symbol into the given cell if that is empty, else into any empty cell, else only into the inventory.
  // Returns nothing if nothing was created.
  virtual platform::Ptr<IEntityDecorator> CreateEntity(IGameSpinContext& context,
                                                       const SymbolMetadataReferences& references,
                                                       const std::optional<SimpleVector2Int>& spawnPosition) = 0;
  platform::Ptr<IEntityDecorator> CreateEntity(IGameSpinContext& context, const platform::Guid& toCreate,
                                               const std::optional<SimpleVector2Int>& spawnPosition);
  // Turns the context's target into another symbol with the same id and counter. If the new symbol shouldn't keep the
  // counter, content must reset it. Returns nothing if the target cannot be transformed.
  virtual platform::Ptr<IEntityDecorator> TransformEntity(IGameSpinContext& context,
                                                          const platform::Guid& newMetadataId) = 0;
  virtual void Destroy(IGameSpinContext& context, platform::Ptr<IEntityDecorator> toDestroy) = 0;
  // Lets the entity and all others act on each other now, before the entity leaves.
  virtual void TryResolveOthers(IGameSpinContext& context, IEntityDecorator& toResolve) = 0;

 protected:
  explicit IGameLogicController(bool writeEvents) : _writeEvents(writeEvents) {}

 private:
  bool _writeEvents;
};

}  // namespace engine
