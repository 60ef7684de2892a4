// The board of the open run as far as its playback has come: which symbols and relics there are, where they lie, and
// what the spin's events have left for later ones. Each spin starts it afresh from the engine's answer, and the
// handlers of its events then change it one symbol at a time. The views follow its maps and streams.
//
// A symbol's position is known before its addition is told, and until after its removal has been.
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

class EntityBoosterAsset;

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

  // The open run's, for what lives outside its scene; absent between runs.
  static platform::Ptr<SpinContext> Current();

  SpinContext(const VarnholdResourceProvider& resourceProvider, const IEquipmentContext& equipmentContext);
  ~SpinContext() override;
  void Initialize() override;
  void Dispose() override;

  // ---- What there is

  // Those with an id below 1 are temporary: the next spin removes them, without a word on the two streams below.
  const SymbolMap& Symbols() const { return _symbols; }
  // A relic that leaves the run stays here; ActiveRelics has those of the last answer, in the order of their slots.
  const EquipmentMap& Equipments() const { return _equipments; }
  const platform::ReadOnlyReactiveProperty<Relics>& ActiveRelics() const { return _activeRelics; }
  const platform::OrderedMap<InstanceId, Cell>& SymbolPositions() const { return _symbolPositions; }
  const platform::OrderedMap<InstanceId, std::int32_t>& PermaItemPositions() const { return _permaItemPositions; }

  // Absent for what isn't there. A destroyed symbol can be found until the next spin.
  platform::Ref<const SymbolInstance> GetSymbol(InstanceId id, bool withDestroyed = false) const;
  const platform::OrderedMap<InstanceId, platform::Ref<const SymbolInstance>>& DestroyedSymbols() const {
    return _destroyedSymbols;
  }
  platform::Ref<const EquipmentInstance> GetEquipment(InstanceId id) const;
  platform::Ref<const BaseEntityInstance> GetEntity(InstanceId id, bool withDestroyed = false) const;
  platform::Ptr<const EntityBoosterAsset> GetBoosterOf(const BaseEntityInstance& entity) const;
  std::optional<Cell> GetSymbolPosition(InstanceId id) const;

  // ---- The last spin

  const platform::ReadOnlyReactiveProperty<platform::Ref<engine::IGameInputState>>& NextInputState() const {
    return _nextInputState;
  }
  // Absent before the first.
  platform::Ptr<const engine::BoardDTO> PostSpinBoard() const;
  // Empty off the board, and before the first spin.
  std::optional<std::int32_t> PositionToIndex(Cell cell) const;
  std::optional<CellHistory> GetHistory(Cell cell) const;
  // What a symbol is, and carries, since the last spin. Absent for one that doesn't lie on the board.
  platform::Ptr<const engine::InGameEntityDTO> GetAfterSpin(InstanceId symbol) const;
  std::int32_t SpinAmountUsed() const { return _spinAmountUsed; }
  bool DidReachHighScoreThisSpin() const { return _didReachHighScoreThisSpin; }
  // Tells the additions of UpdateFromNewSpin from those of the playback.
  bool IsInSpinUpdate() const { return _isInSpinUpdate; }

  std::vector<LuckIncreaseRecord> LuckEventRecords;
  // Multipliers that wait to be shown; texts take the last first.
  std::vector<float> NumericValueEvent;
  const EventsByActivation& RelatedEvents() const { return _relatedEvents; }

  // ---- What happens

  const platform::Observable<>& NewSpinStarted() const { return _newSpinStarted; }
  // An answer no longer has the symbol, and no event has shown it go.
  const platform::Observable<InstanceId>& SymbolRemovedVisually() const { return _symbolRemovedVisually; }
  // It was destroyed before this spin, and is forgotten now.
  const platform::Observable<InstanceId>& SymbolRemovedCompletely() const { return _symbolRemovedCompletely; }
  // An answer has the symbol as another kind, and no event has shown it change. Whoever plays events plays this one,
  // and calls ReplaceSymbolType before its first wait.
  const platform::Observable<platform::Ref<engine::EntityTransformedEvent>>& SymbolTransformed() const {
    return _symbolTransformed;
  }

  // ---- Changes

  // Without a board from before the spin, the positions stay.
  void UpdateFromNewSpin(const engine::InventoryDTO& preSpinInventoryDto,
                         platform::Ptr<const engine::BoardDTO> preSpinBoard,
                         platform::Ptr<const engine::BoardDTO> postSpinBoard, bool didReachHighScoreThisSpin,
                         platform::Ref<engine::IGameInputState> nextInputState, std::int32_t spinAmountUsed);
  // What is unchanged isn't told. A failure among the symbols is logged, and the relics are still updated.
  void Update(std::span<const platform::Ref<engine::InGameEntityDTO>> symbols, const Relics& equipments);
  void UpdateNextInputState(platform::Ref<engine::IGameInputState> state);

  void AddSymbol(const engine::InGameEntityDTO& entity, std::optional<Cell> position = std::nullopt);
  // Does nothing for one that is gone already.
  void DestroySymbol(InstanceId id);
  void ReplaceSymbolType(InstanceId id, platform::Ref<const SymbolInstance> newSymbolInstance);
  // A relic's counter comes with the next Update instead.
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

  const VarnholdResourceProvider& _resourceProvider;
  const IEquipmentContext& _equipmentContext;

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
