// The state of the open run's board at the present point of a spin's playback: its symbols and relics, their positions,
// and data that events leave for later ones. Each spin resets it to the engine's answer. Then the handlers of its
// events change it step by step. The views of symbols and relics follow its maps and events.
//
// A symbol has its position before the event of its addition is raised, and keeps it until after the event of its
// removal.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "client/integration/mirrors/entity_instances.h"
#include "engine/model/primitives/vector2.h"
#include "platform/container/container.h"
#include "platform/core/function_ref.h"
#include "platform/reactive/dictionary.h"

namespace engine {
class IGameInputState;
struct BoardDTO;
struct CellDTO;
struct EntityTransformedEvent;
struct HistoryRowDTO;
struct IGameEvent;
struct InventoryDTO;
}  // namespace engine

namespace client {

enum class LuckIncreaseType : std::int32_t { EntityId, Skip, AutoSkip, EvolveLuck };

struct LuckIncreaseRecord {
  static LuckIncreaseRecord CreatedFromEntity(const platform::Guid& entityId, float luckAmount) {
    return {client::LuckIncreaseType::EntityId, luckAmount, entityId};
  }
  bool operator==(const LuckIncreaseRecord&) const = default;

  client::LuckIncreaseType LuckIncreaseType;
  float LuckAmount;
  platform::Guid EntityId;
};

class SpinContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const IEquipmentContext& Equipment;
  };

  using InstanceId = engine::InstanceId;
  using Cell = engine::SimpleVector2Int;
  using SymbolMap = platform::ReactiveDictionary<InstanceId, platform::Ref<const SymbolInstance>>;
  using EquipmentMap = platform::ReactiveDictionary<InstanceId, platform::Ref<const EquipmentInstance>>;
  using Relics = std::vector<platform::Ref<engine::InGameEquipmentEntityDTO>>;
  using EventsByActivation = platform::OrderedMap<platform::Guid, std::vector<platform::Ref<const engine::IGameEvent>>>;

  struct CellHistory {
    platform::Ref<const engine::CellDTO> Cell;
    std::int32_t SpinAmountUsed;
  };

  // The open run's context, for code outside of the run's scene. Absent between runs.
  static platform::Ptr<SpinContext> Current();

  explicit SpinContext(const Needs& needs);
  ~SpinContext() override;
  void Initialize() override;
  void Dispose() override;

  // ---- Symbols and relics

  // Symbols with an id below 1 are temporary. The next spin removes them, without raising the two events for removed
  // symbols.
  const SymbolMap& Symbols() const { return _symbols; }
  // Relics that leave the run stay in this map. ActiveRelics contains those of the last answer, in the order of their
  // slots.
  const EquipmentMap& Equipments() const { return _equipments; }
  const platform::ReadOnlyReactiveProperty<Relics>& ActiveRelics() const { return _activeRelics; }
  const platform::OrderedMap<InstanceId, Cell>& SymbolPositions() const { return _symbolPositions; }
  const platform::OrderedMap<InstanceId, std::int32_t>& PermaItemPositions() const { return _permaItemPositions; }

  // Absent if there is no such symbol. Destroyed symbols can be found until the next spin.
  platform::Ref<const SymbolInstance> GetSymbol(InstanceId id, bool withDestroyed = false) const;
  platform::Ref<const EquipmentInstance> GetEquipment(InstanceId id) const;
  platform::Ref<const BaseEntityInstance> GetEntity(InstanceId id, bool withDestroyed = false) const;
  std::optional<Cell> GetSymbolPosition(InstanceId id) const;

  // ---- The last spin

  const platform::ReadOnlyReactiveProperty<platform::Ref<engine::IGameInputState>>& NextInputState() const {
    return _nextInputState;
  }
  // Absent before the first spin.
  platform::Ptr<const engine::BoardDTO> PostSpinBoard() const;
  // Absent if the cell isn't on the board, and before the first spin.
  std::optional<std::int32_t> PositionToIndex(Cell cell) const;
  std::optional<CellHistory> GetHistory(Cell cell) const;
  // The symbol's data at the end of the last spin. Absent if it wasn't on the board.
  platform::Ptr<const engine::InGameEntityDTO> GetAfterSpin(InstanceId symbol) const;
  std::int32_t SpinAmountUsed() const { return _spinAmountUsed; }
  bool DidReachHighScoreThisSpin() const { return _didReachHighScoreThisSpin; }
  // To be called when another move than a spin has completed a stage.
  void SetDidReachHighScore(bool didReachHighScore) { _didReachHighScoreThisSpin = didReachHighScore; }
  // True while UpdateFromNewSpin adds symbols. Others are added by the spin's playback.
  bool IsInSpinUpdate() const { return _isInSpinUpdate; }

  std::vector<LuckIncreaseRecord> LuckEventRecords;
  // Multipliers that haven't been shown yet. Texts show the last one first.
  std::vector<float> NumericValueEvent;
  const EventsByActivation& RelatedEvents() const { return _relatedEvents; }

  // ---- Events

  const platform::Observable<>& NewSpinStarted() const { return _newSpinStarted; }
  // Raised when an answer doesn't contain the symbol any more, and no event of the engine has removed it.
  const platform::Observable<InstanceId>& SymbolRemovedVisually() const { return _symbolRemovedVisually; }
  // Raised for a symbol that was destroyed before this spin and is now removed from all maps.
  const platform::Observable<InstanceId>& SymbolRemovedCompletely() const { return _symbolRemovedCompletely; }
  // Raised when a symbol has another type in an answer, and no event of the engine has transformed it. The subscriber
  // must play the transformation, and must call ReplaceSymbolType before its first co_await.
  const platform::Observable<platform::Ref<engine::EntityTransformedEvent>>& SymbolTransformed() const {
    return _symbolTransformed;
  }

  // ---- Changes

  // If `preSpinBoard` is absent, the positions don't change.
  void UpdateFromNewSpin(const engine::InventoryDTO& preSpinInventoryDto,
                         platform::Ptr<const engine::BoardDTO> preSpinBoard,
                         platform::Ptr<const engine::BoardDTO> postSpinBoard, bool didReachHighScoreThisSpin,
                         platform::Ref<engine::IGameInputState> nextInputState, std::int32_t spinAmountUsed);
  // Raises no events for unchanged entities. If updating the symbols fails, that is logged, and the relics are still
  // updated.
  void Update(std::span<const platform::Ref<engine::InGameEntityDTO>> symbols, const Relics& equipments);
  void UpdateNextInputState(platform::Ref<engine::IGameInputState> state);

  void AddSymbol(const engine::InGameEntityDTO& entity, std::optional<Cell> position = std::nullopt);
  // Does nothing if the symbol is gone already.
  void DestroySymbol(InstanceId id);
  void ReplaceSymbolType(InstanceId id, platform::Ref<const SymbolInstance> newSymbolInstance);
  // Changes only symbols. A relic's counter changes with the next Update.
  void UpdateCounter(InstanceId id, std::int32_t newCounter);
  void ClearLuckModifiers() { LuckEventRecords.clear(); }
  void AddRelatedEventsToId(const platform::Guid& id, platform::Ref<const engine::IGameEvent> event);

 private:
  struct KeptBoard;

  void ReadPositions(const engine::BoardDTO& board);
  void RemoveCompletely(InstanceId id);
  void UpdateSymbols(std::span<const platform::Ref<engine::InGameEntityDTO>> symbols);
  void UpdateSymbol(const engine::InGameEntityDTO& entity);
  void UpdateRelics(const Relics& relics);
  void OnOwnedRelicReplaced(const platform::Guid& typeId);

  const Needs _needs;

  SymbolMap _symbols;
  platform::OrderedMap<InstanceId, platform::Ref<const SymbolInstance>> _destroyedSymbols;
  EquipmentMap _equipments;
  platform::ReactiveProperty<Relics> _activeRelics;
  platform::OrderedMap<InstanceId, Cell> _symbolPositions;
  platform::OrderedMap<InstanceId, std::int32_t> _permaItemPositions;

  platform::Ref<const KeptBoard> _postSpinBoard;
  platform::ReactiveProperty<platform::Ref<engine::IGameInputState>> _nextInputState;
  EventsByActivation _relatedEvents;
  std::int32_t _spinAmountUsed = 1;
  bool _didReachHighScoreThisSpin = false;
  bool _isInSpinUpdate = false;

  platform::Subject<> _newSpinStarted;
  platform::Subject<InstanceId> _symbolRemovedVisually;
  platform::Subject<InstanceId> _symbolRemovedCompletely;
  platform::Subject<platform::Ref<engine::EntityTransformedEvent>> _symbolTransformed;
  platform::Subscription _ownedReplacements;
};

}  // namespace client
