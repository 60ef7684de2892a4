// Owns the views of the symbols, one for each instance, and keeps them in step with the spin context. Views are pooled:
// whoever has waited looks one up again.
#pragma once

#include "client/run/items/slot_item.h"
#include "engine/model/entity/instance_id.h"
#include "platform/core/ordered_map.h"
#include "platform/reactive/subscription.h"
#include "platform/scene/pool.h"

namespace client {

class GameDataController;
class SlotMachine;
class SpinContext;
class SymbolInstance;

class SlotItemsController final : public platform::IInitializable, public platform::IDisposable {
 public:
  using Items = platform::OrderedMap<engine::InstanceId, platform::Weak<SlotItem>>;

  SlotItemsController(platform::Pool<SlotItem>& slotItemPool, platform::Pool<EmptySlotItem>& emptySlotItemPool,
                      SlotMachine& slotMachine, SpinContext& spinContext, GameDataController& gameData);

  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

  // Out of sight until a cell takes it. A second one for an instance is logged, and replaces the first.
  SlotItem& Create(platform::Ref<const SymbolInstance> symbolInstance);
  // That of a destroyed symbol stays until the next spin.
  platform::Ptr<SlotItem> Get(engine::InstanceId id) const;
  const Items& CurrentSlotItems() const { return _currentSlotItems; }
  void DespawnAll();

  // Behind all else in `parent`.
  EmptySlotItem& SpawnEmptySlot(platform::Node& parent);
  void DespawnEmptySlot(EmptySlotItem& item) { _emptySlotItemPool.Despawn(item); }

 private:
  void OnAdded(const platform::Ref<const SymbolInstance>& symbol);
  bool MakesItsOwnEntrance(engine::InstanceId id) const;
  void OnGrown();
  void OnReplaced(const platform::Ref<const SymbolInstance>& symbol) const;
  void OnRemoved(engine::InstanceId id) const;
  void FillFreeCells();
  void Despawn(engine::InstanceId id);

  platform::Pool<SlotItem>& _slotItemPool;
  platform::Pool<EmptySlotItem>& _emptySlotItemPool;
  SlotMachine& _slotMachine;
  SpinContext& _spinContext;
  GameDataController& _gameData;
  Items _currentSlotItems;
  std::vector<engine::InstanceId> _withoutCell;  // that the board had no room for
  platform::DisposalList _disposables;
};

}  // namespace client
