// A run has slots for relics, some for those of every hero and some for the hero's own. A slot opens when the player
// owns enough relics of its kind, and never closes again. Slots of the two kinds are indexed apart; a "position" counts
// through both, in the order in which a run fills them.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "platform/container/container.h"
#include "platform/reactive/subject.h"

namespace engine {
enum class HeroType : std::int32_t;
}

namespace client {

class AnalyticsHandlers;
class HeroesData;
class IEquipmentContext;
class PlayerDataController;
class VarnholdResourceProvider;

// Whose relics or slots: empty for those of every hero.
using HeroKey = std::optional<engine::HeroType>;

struct RelicSlotMetaData {
  std::int32_t AmountOfRelicsNeededToUnlocked = 0;
  std::int32_t StageIndex = 0;  // -1 for the start of a run
  bool IsHeroSpecific = false;
  std::int32_t SlotIndex = 0;
  std::set<HeroKey> UnlockedFor = {};

  HeroKey KeyFor(HeroKey hero) const { return IsHeroSpecific ? hero : std::nullopt; }
  bool IsUnlockedForGame(HeroKey hero) const { return UnlockedFor.contains(KeyFor(hero)); }
};

class RelicMetaContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  using Slot = platform::Ptr<const RelicSlotMetaData>;
  struct Unlocked {
    std::int32_t Position;
    HeroKey Hero;
  };
  struct NextSlot {
    Slot Metadata;
    HeroKey Hero;
  };

  RelicMetaContext(const VarnholdResourceProvider& resourceProvider, PlayerDataController& playerData,
                   const HeroesData& heroesData, const IEquipmentContext& equipmentContext,
                   AnalyticsHandlers& analytics);
  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

  // Empty until content is loaded; from then on they keep their addresses.
  const std::vector<RelicSlotMetaData>& RelicSlotsMetaData() const { return _relicSlotsMetaData; }
  platform::Observable<Unlocked> RelicSlotUnlocked() const { return _onRelicSlotUnlocked; }
  std::int32_t RelicAmount(HeroKey hero) const;
  std::int32_t GetOwnedAmountOfRelics(const RelicSlotMetaData& slot, HeroKey hero) const {
    return RelicAmount(slot.KeyFor(hero));
  }

  Slot TryGetRelicSlotMetaData(bool isHeroSpecific, std::int32_t slotIndex) const;
  // The one that a stage's end fills; -1 for the start of a run.
  Slot TryGetSlotOfStage(std::int32_t stageIndex) const;
  // The first of that kind that is still locked.
  Slot TryGetNextToUnlock(HeroKey hero) const;
  bool IsNextToUnlock(const RelicSlotMetaData& slot, HeroKey hero) const {
    return TryGetNextToUnlock(hero).Get() == &slot;
  }
  bool HasUnlockedAllSlots(HeroKey hero) const { return !TryGetNextToUnlock(hero); }
  // Of the unlocked heroes, that of the one who has the furthest to go.
  NextSlot TryGetNextRelicSlotMetaDataToUnlockFromAllHeros(bool isHeroSlot) const;

 private:
  void ListSlots();
  void SyncAmountOfRelics();
  void OnEquipmentCountChanged();

  const VarnholdResourceProvider& _resourceProvider;
  PlayerDataController& _playerData;
  const HeroesData& _heroesData;
  const IEquipmentContext& _equipmentContext;
  AnalyticsHandlers& _analytics;

  std::map<HeroKey, std::int32_t> _relicAmount;
  std::vector<RelicSlotMetaData> _relicSlotsMetaData;
  platform::Subject<Unlocked> _onRelicSlotUnlocked;
  platform::DisposalList _disposables;
};

}  // namespace client
