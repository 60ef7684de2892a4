#include "client/run/board/slot_items_controller.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/dto/game_dto.h"
#include "platform/core/log.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;
using engine::InstanceId;

SlotItemsController::SlotItemsController(const Needs& needs) : _needs(needs) {}

void SlotItemsController::Initialize() {
  const SpinContext::SymbolMap& symbols = _needs.Spin.Symbols();
  // Includes a goblin that has made its entrance before the game was closed.
  for (const auto& [id, symbol] : symbols) Seat(symbol);
  symbols.ObserveAdd().Subscribe([this](const auto& added) { OnAdded(added.Value); }).AddTo(_disposables);
  symbols.ObserveReplace().Subscribe([this](const auto& change) { OnReplaced(change.NewValue); }).AddTo(_disposables);
  symbols.ObserveRemove().Subscribe([this](const auto& removed) { OnRemoved(removed.Key); }).AddTo(_disposables);
  _needs.Spin.SymbolRemovedCompletely()
      .Merge(_needs.Spin.SymbolRemovedVisually())
      .Subscribe([this](InstanceId id) { Despawn(id); })
      .AddTo(_disposables);
  _needs.Spin.SymbolRemovedVisually().Subscribe([this] { SeatThoseLeftOut(); }).AddTo(_disposables);
  _needs.Machine.Grown.Add([this] { SeatThoseLeftOut(); }).AddTo(_disposables);
  _needs.Spin.NewSpinStarted().Subscribe([this] { _withoutCell.clear(); }).AddTo(_disposables);
}

SlotItem& SlotItemsController::Create(Ref<const SymbolInstance> symbolInstance) {
  const InstanceId id = symbolInstance->InstanceId;
  if (_currentSlotItems.Contains(id)) {
    Log::Error(Format("Slot created again: {0} {1}", id.ToString(), symbolInstance->Asset.NonLocalizedName()));
    Despawn(id);
  }
  SlotItem& item = _needs.SlotItemPool.Spawn(_needs.SlotItemPool.Holder());
  item.GetNode().SetActive(false);
  item.Reset();
  item.UpdateFromNewType(std::move(symbolInstance));
  _currentSlotItems.TryAdd(id, item);
  return item;
}

Ptr<SlotItem> SlotItemsController::Get(InstanceId id) const {
  const Weak<SlotItem>* const item = _currentSlotItems.Find(id);
  return item ? item->Get() : nullptr;
}

void SlotItemsController::DespawnAll() {
  for (const auto& [id, item] : Items(_currentSlotItems)) Despawn(id);
}

EmptySlotItem& SlotItemsController::SpawnEmptySlot(Node& parent) {
  EmptySlotItem& item = _needs.EmptySlotItemPool.Spawn(parent);
  ResetLocalTransforms(item.GetNode());
  item.GetNode().SetSiblingIndex(0);
  return item;
}

void SlotItemsController::OnAdded(const Ref<const SymbolInstance>& symbol) {
  // Does nothing while a spin is being set up, because that creates the views of its board itself.
  if (_needs.Spin.IsInSpinUpdate() && _needs.Spin.PostSpinBoard()) return;
  if (!MakesItsOwnEntrance(symbol->InstanceId)) Seat(symbol);
}

void SlotItemsController::Seat(const Ref<const SymbolInstance>& symbol) {
  SlotItem& item = Create(symbol);
  if (const auto position = _needs.Spin.GetSymbolPosition(symbol->InstanceId)) {
    if (_needs.Machine.HasCell(*position)) _needs.Machine.AddSymbol(item, *position);
  } else {
    _needs.Machine.AddSymbolToEmptyLocation(item).Forget();
    if (!item.Coordinate()) _withoutCell.push_back(symbol->InstanceId);
  }
}

bool SlotItemsController::MakesItsOwnEntrance(InstanceId id) const {
  const auto& goblin = _needs.GameData.OptionalLootGoblinData().Value();
  return goblin && goblin->LootGoblinInstanceId == id;
}

// Creates views for symbols that had no cell in the last spin, and puts them on the board as soon as there is room.
// Otherwise the player would think that they are lost.
void SlotItemsController::SeatThoseLeftOut() {
  if (_needs.Machine.IsMidSpin().Value() || _needs.Spin.IsInSpinUpdate()) return FillFreeCells();
  for (const auto& [id, symbol] : _needs.Spin.Symbols()) {
    if (Get(id) || MakesItsOwnEntrance(id)) continue;
    Create(symbol);
    _withoutCell.push_back(id);
  }
  FillFreeCells();
}

void SlotItemsController::OnReplaced(const Ref<const SymbolInstance>& symbol) const {
  if (const Ptr<SlotItem> item = Get(symbol->InstanceId)) item->UpdateFromNewType(symbol);
}

// The cell reacts to the item's destruction and lets go of it.
void SlotItemsController::OnRemoved(InstanceId id) const {
  if (const Ptr<SlotItem> item = Get(id)) item->DestroyItem();
}

// Tries again for all symbols without a cell, because an answer adds new symbols before it removes old ones or the
// board grows.
void SlotItemsController::FillFreeCells() {
  if (_needs.Spin.IsInSpinUpdate()) return;
  std::erase_if(_withoutCell, [this](InstanceId id) {
    const Ptr<SlotItem> item = Get(id);
    if (item && !item->Coordinate()) _needs.Machine.AddSymbolToEmptyLocation(*item).Forget();
    return !item || item->Coordinate();
  });
}

void SlotItemsController::Despawn(InstanceId id) {
  const Ptr<SlotItem> item = Get(id);
  _currentSlotItems.Remove(id);
  if (!item) return;
  item->OnDespawned();
  _needs.SlotItemPool.Despawn(*item);
}

}  // namespace client
