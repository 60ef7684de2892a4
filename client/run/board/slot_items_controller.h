// Owns the views of the symbols, one for each instance, and updates them with the spin context. Views are pooled and
// reused: code that has waited must look its view up again.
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
  struct Needs {
    platform::Pool<SlotItem>& SlotItemPool;
    platform::Pool<EmptySlotItem>& EmptySlotItemPool;
    SlotMachine& Machine;
    SpinContext& Spin;
    GameDataController& GameData;
  };

  using Items = platform::OrderedMap<engine::InstanceId, platform::Weak<SlotItem>>;

  explicit SlotItemsController(const Needs& needs);

  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

  // The view is invisible until it is put into a cell. A second view for the same instance is logged, and replaces the
  // first.
  SlotItem& Create(platform::Ref<const SymbolInstance> symbolInstance);
  // The view of a destroyed symbol can be found until the next spin.
  platform::Ptr<SlotItem> Get(engine::InstanceId id) const;
  const Items& CurrentSlotItems() const { return _currentSlotItems; }
  void DespawnAll();

  // Puts the empty slot behind all other children of `parent`.
  EmptySlotItem& SpawnEmptySlot(platform::Node& parent);
  void DespawnEmptySlot(EmptySlotItem& item) { _needs.EmptySlotItemPool.Despawn(item); }

 private:
  void OnAdded(const platform::Ref<const SymbolInstance>& symbol);
  void Seat(const platform::Ref<const SymbolInstance>& symbol);
  bool MakesItsOwnEntrance(engine::InstanceId id) const;
  void SeatThoseLeftOut();
  void OnReplaced(const platform::Ref<const SymbolInstance>& symbol) const;
  void OnRemoved(engine::InstanceId id) const;
  void FillFreeCells();
  void Despawn(engine::InstanceId id);

  const Needs _needs;
  Items _currentSlotItems;
  std::vector<engine::InstanceId> _withoutCell;  // symbols for which the board has no room
  platform::DisposalList _disposables;
};

}  // namespace client
