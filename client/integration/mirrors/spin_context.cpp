/*
 * Mirrors the symbols and relics of a run as the screens show them, which can lag behind the
 * engine while a spin is played. UpdateFromNewSpin resets the mirror to the state before the spin
 * and keeps a copy of the board after it. Methods such as AddSymbol, DestroySymbol and
 * UpdateCounter then apply single changes. Destroyed symbols move to a second map, where they can
 * be looked up until the next spin. The latest context created is the one that Current returns,
 * until it is disposed.
 */
#include "client/integration/mirrors/spin_context.h"

#include <fmt/core.h>

#include <algorithm>

#include "client/integration/mirrors/owned_equipment.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/inventory_dto.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/events/game_events.h"
#include "platform/core/log.h"
#include "platform/core/per_application.h"

namespace client {

using platform::Log;
using platform::Ptr;
using platform::Ref;

namespace {

struct OpenSpinContext {
  Ptr<SpinContext> Context;
};

// Ids 0 and -3 are temporary, 1 is not.
bool IsTemporary(engine::InstanceId id) { return id.Id < 1; }

// A copy of the ids, for loops that change the map.
template <class Map>
std::vector<engine::InstanceId> InstanceIdsOf(const Map& instances) {
  std::vector<engine::InstanceId> ids;
  for (const auto& [id, instance] : instances) ids.push_back(id);
  return ids;
}

}  // namespace

// A copy of the board that a Ref can own, so that the result of the spin stays available
// independently of the caller's board.
struct SpinContext::KeptBoard final : platform::Object, engine::BoardDTO {
  explicit KeptBoard(const BoardDTO& board) : BoardDTO(board) {}
};

Ptr<SpinContext> SpinContext::Current() { return platform::PerApplication<OpenSpinContext>().Context; }

SpinContext::SpinContext(const Needs& needs) : _needs(needs) {
  platform::PerApplication<OpenSpinContext>().Context = this;
}

SpinContext::~SpinContext() { Dispose(); }

void SpinContext::Initialize() {
  _ownedReplacements = _needs.Equipment.Owned().ObserveReplace().Subscribe(
      [this](const OwnedEquipment::ReplaceEvent& replaced) { OnOwnedRelicReplaced(replaced.Key); });
}

void SpinContext::Dispose() {
  _ownedReplacements.Dispose();
  _destroyedSymbols.Clear();
  // A newer context may have registered itself before this one ends, and its entry must stay.
  if (Current() == this) platform::PerApplication<OpenSpinContext>().Context = nullptr;
}

Ref<const SymbolInstance> SpinContext::GetSymbol(InstanceId id, bool withDestroyed) const {
  const Ref<const SymbolInstance>* symbol = _symbols.Find(id);
  if (!symbol && withDestroyed) symbol = _destroyedSymbols.Find(id);
  return symbol ? *symbol : nullptr;
}

Ref<const EquipmentInstance> SpinContext::GetEquipment(InstanceId id) const {
  const Ref<const EquipmentInstance>* const relic = _equipments.Find(id);
  return relic ? *relic : nullptr;
}

Ref<const BaseEntityInstance> SpinContext::GetEntity(InstanceId id, bool withDestroyed) const {
  // Symbols are tried before relics. The flag matters only for symbols, since relics have no map
  // of destroyed ones.
  if (Ref<const SymbolInstance> symbol = GetSymbol(id, withDestroyed)) return symbol;
  return GetEquipment(id);
}

std::optional<SpinContext::Cell> SpinContext::GetSymbolPosition(InstanceId id) const {
  // A destroyed symbol can still have a position, because DestroySymbol leaves it in place for
  // whatever is shown there.
  const Cell* const cell = _symbolPositions.Find(id);
  return cell ? std::optional(*cell) : std::nullopt;
}

Ptr<const engine::BoardDTO> SpinContext::PostSpinBoard() const { return _postSpinBoard; }

std::optional<std::int32_t> SpinContext::PositionToIndex(Cell cell) const {
  const Cell size = _postSpinBoard ? _postSpinBoard->Size : Cell();
  if (cell.x < 0 || cell.y < 0 || cell.x >= size.x || cell.y >= size.y) return std::nullopt;
  // Cells are numbered row by row. On a board 5 wide, the cell with x 2 and y 1 has index 2 + 1 *
  // 5 = 7.
  return cell.x + cell.y * size.x;
}

std::optional<SpinContext::CellHistory> SpinContext::GetHistory(Cell cell) const {
  const std::optional<std::int32_t> index = PositionToIndex(cell);
  // An index exists only if there is a board, so the board can be dereferenced here. The cell list
  // is checked separately, because it may be shorter than the size suggests.
  if (!index || *index >= std::ssize(_postSpinBoard->Cells)) return std::nullopt;
  // The reference to the cell shares ownership of the kept board, so a history stays valid after
  // the next spin replaces the board.
  return CellHistory{{_postSpinBoard.Get(), &_postSpinBoard->Cells[*index]}, _spinAmountUsed};
}

Ptr<const engine::InGameEntityDTO> SpinContext::GetAfterSpin(InstanceId symbol) const {
  if (!_postSpinBoard) return nullptr;
  for (const engine::CellDTO& cell : _postSpinBoard->Cells) {
    if (cell.Item && cell.Item->InstanceId == symbol) return cell.Item;
  }
  return nullptr;
}

void SpinContext::UpdateFromNewSpin(const engine::InventoryDTO& preSpinInventoryDto,
                                    Ptr<const engine::BoardDTO> preSpinBoard, Ptr<const engine::BoardDTO> postSpinBoard,
                                    bool didReachHighScoreThisSpin, Ref<engine::IGameInputState> nextInputState,
                                    std::int32_t spinAmountUsed) {
  LuckEventRecords.clear();
  _relatedEvents.Clear();
  // Raised before the board, symbols and positions are replaced, so subscribers still find those
  // of the previous spin. Its related events are already gone.
  _newSpinStarted.OnNext();

  _isInSpinUpdate = true;
  // Resets the flag however the method is left, also by an exception.
  const platform::Hold updating([this] { _isInSpinUpdate = false; });
  _postSpinBoard = postSpinBoard ? platform::Make<KeptBoard>(*postSpinBoard) : nullptr;
  _spinAmountUsed = spinAmountUsed;
  _nextInputState.Set(std::move(nextInputState));

  // UpdateSymbols leaves temporary symbols alone, so they have to be dropped here. They don't pass
  // through the destroyed symbols.
  for (const InstanceId id : InstanceIdsOf(_symbols)) {
    if (IsTemporary(id)) _symbols.Remove(id);
  }
  if (preSpinBoard) ReadPositions(*preSpinBoard);
  // Must come before Update, which may itself destroy symbols that the inventory no longer has.
  // Those have to stay available during this spin.
  for (const InstanceId id : InstanceIdsOf(_destroyedSymbols)) RemoveCompletely(id);
  Update(preSpinInventoryDto.Symbols, preSpinInventoryDto.ActiveEquipment);
  _didReachHighScoreThisSpin = didReachHighScoreThisSpin;
}

void SpinContext::Update(std::span<const Ref<engine::InGameEntityDTO>> symbols, const Relics& equipments) {
  try {
    UpdateSymbols(symbols);
  } catch (const std::exception& error) {
    Log::Exception(error);
  }
  UpdateRelics(equipments);
}

void SpinContext::UpdateNextInputState(Ref<engine::IGameInputState> state) { _nextInputState.Set(std::move(state)); }

void SpinContext::AddSymbol(const engine::InGameEntityDTO& entity, std::optional<Cell> position) {
  // The position is set first, so that subscribers to the new symbol can already find where it
  // belongs.
  if (position) _symbolPositions.Set(entity.InstanceId, *position);
  _symbols.Add(entity.InstanceId, SymbolInstance::Create(entity, _needs.Resources));
}

void SpinContext::DestroySymbol(InstanceId id) {
  const Ref<const SymbolInstance> symbol = GetSymbol(id);
  if (!symbol) return;
  // Stored as destroyed before it is removed, so that subscribers to the removal can still get it
  // through GetSymbol with withDestroyed.
  _destroyedSymbols.Set(id, symbol);
  _symbols.Remove(id);
}

void SpinContext::ReplaceSymbolType(InstanceId id, Ref<const SymbolInstance> newSymbolInstance) {
  _symbols.Set(id, std::move(newSymbolInstance));
}

void SpinContext::UpdateCounter(InstanceId id, std::int32_t newCounter) {
  if (const Ref<const SymbolInstance> symbol = GetSymbol(id)) {
    // Instances are immutable, so a new counter means a new instance under the same id, which also
    // notifies the map's subscribers. A relic's id is accepted without a change or a warning.
    _symbols.Set(id, symbol->CreateUpdatedDataInstance(newCounter));
  } else if (!_equipments.Contains(id)) {
    Log::Warning(fmt::format("Not found entity {0} for counter change", id.Id));
  }
}

void SpinContext::AddRelatedEventsToId(const platform::Guid& id, Ref<const engine::IGameEvent> event) {
  _relatedEvents[id].push_back(std::move(event));
}

void SpinContext::ReadPositions(const engine::BoardDTO& board) {
  _symbolPositions.Clear();
  for (const engine::CellDTO& cell : board.Cells) {
    if (cell.Item) _symbolPositions.Set(cell.Item->InstanceId, cell.Positon.value());
  }
  _permaItemPositions.Clear();
  // Empty slots count too: with a relic, a gap and another relic, the positions are 0 and 2.
  for (std::int32_t slot = 0; slot < std::ssize(board.Equipment); ++slot) {
    const std::optional<engine::RelicCellDTO>& cell = board.Equipment[slot];
    if (cell && cell->Item) _permaItemPositions.Set(cell->Item->InstanceId, slot);
  }
}

void SpinContext::RemoveCompletely(InstanceId id) {
  // Does nothing if the symbol was destroyed earlier. In both cases subscribers to the event below
  // can still look up the symbol and its position, which are erased only afterwards.
  DestroySymbol(id);
  _symbolRemovedCompletely.OnNext(id);
  _destroyedSymbols.Remove(id);
  _symbolPositions.Remove(id);
}

void SpinContext::UpdateSymbols(std::span<const Ref<engine::InGameEntityDTO>> symbols) {
  platform::OrderedSet<InstanceId> seen;
  for (const Ref<engine::InGameEntityDTO>& entity : symbols) {
    if (!entity) continue;
    seen.Add(entity->InstanceId);
    UpdateSymbol(*entity);
  }
  // What the list doesn't contain is gone. If 1, 2 and -1 are known and the list has 2 and 3, then
  // 3 has been added above, 1 is destroyed here, and -1 stays because it is temporary.
  for (const InstanceId id : InstanceIdsOf(_symbols)) {
    if (IsTemporary(id) || seen.Contains(id)) continue;
    DestroySymbol(id);
    _symbolRemovedVisually.OnNext(id);
  }
}

void SpinContext::UpdateSymbol(const engine::InGameEntityDTO& entity) {
  const InstanceId id = entity.InstanceId;
  if (!_symbols.Contains(id)) return AddSymbol(entity);

  const platform::Guid& typeId = entity.MetadataReferences.EntityId;
  if (GetSymbol(id)->HasTypeChanged(typeId)) {
    const engine::EntityEventSourceContext source{{}, id, {}};
    // The type isn't changed here. A subscriber has to do that during this call, for example with
    // ReplaceSymbolType.
    _symbolTransformed.OnNext(platform::Make<engine::EntityTransformedEvent>(source, typeId));
  }
  // Read again, because the transformation has replaced the instance.
  const Ref<const SymbolInstance> symbol = GetSymbol(id);
  if (symbol->HasDataChanged(entity)) _symbols.Set(id, symbol->CreateUpdatedDataInstance(entity));
}

void SpinContext::UpdateRelics(const Relics& relics) {
  // Notifications wait until the method ends, so subscribers see the relics complete and the
  // active list already set.
  const platform::Hold together = _equipments.HoldNotifications();
  for (std::int32_t slot = 0; slot < std::ssize(relics); ++slot) {
    const engine::InGameEquipmentEntityDTO& entity = *relics[slot];
    const Ref<const EquipmentInstance> known = GetEquipment(entity.InstanceId);
    // An unchanged relic keeps its instance and causes no notification.
    if (known && !known->HasDataChanged(entity)) continue;
    _equipments.Set(entity.InstanceId, EquipmentInstance::CreateForInGameInstance(_needs.Equipment, entity, slot));
  }
  _activeRelics.SetValueAndForceNotify(relics);
}

void SpinContext::OnOwnedRelicReplaced(const platform::Guid& typeId) {
  for (const auto& [id, relic] : _equipments) {
    if (relic->EquipmentMetaGuidId() != typeId) continue;
    // Returns at once, because Set changes the map that this loop is walking through.
    return _equipments.Set(id, EquipmentInstance::CreateForMetaUpdateToInGameInstance(_needs.Equipment, *relic));
  }
  Log::Warning("Update for a meta instance without existing game instance");
}

}  // namespace client
