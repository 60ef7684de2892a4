// A run has slots for relics. Some are for relics that all heroes can use, others for the hero's own. A slot is
// unlocked when the player owns enough relics of its kind, and is never locked again. Each kind has its own indices. A
// "position" counts the slots of both kinds, in the order in which a run fills them.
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

// The hero to whom a relic or a slot belongs. Absent if all heroes can use it.
using HeroKey = std::optional<engine::HeroType>;

struct RelicSlotMetaData {
  std::int32_t AmountOfRelicsNeededToUnlocked = 0;
  std::int32_t StageIndex = 0;  // the stage after which it is filled; -1 for the start of a run
  bool IsHeroSpecific = false;
  std::int32_t SlotIndex = 0;
  std::set<HeroKey> UnlockedFor = {};

  HeroKey KeyFor(HeroKey hero) const { return IsHeroSpecific ? hero : std::nullopt; }
  bool IsUnlockedForGame(HeroKey hero) const { return UnlockedFor.contains(KeyFor(hero)); }
};

class RelicMetaContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    PlayerDataController& PlayerData;
    const HeroesData& Heroes;
    const IEquipmentContext& Equipment;
    AnalyticsHandlers& Analytics;
  };

  using Slot = platform::Ptr<const RelicSlotMetaData>;
  struct Unlocked {
    std::int32_t Position;
    HeroKey Hero;
  };
  struct NextSlot {
    Slot Metadata;
    HeroKey Hero;
  };

  explicit RelicMetaContext(const Needs& needs);
  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

  // Empty until the content has been loaded. Afterwards the elements keep their addresses.
  const std::vector<RelicSlotMetaData>& RelicSlotsMetaData() const { return _relicSlotsMetaData; }
  platform::Observable<Unlocked> RelicSlotUnlocked() const { return _onRelicSlotUnlocked; }
  std::int32_t RelicAmount(HeroKey hero) const;
  std::int32_t GetOwnedAmountOfRelics(const RelicSlotMetaData& slot, HeroKey hero) const {
    return RelicAmount(slot.KeyFor(hero));
  }

  Slot TryGetRelicSlotMetaData(bool isHeroSpecific, std::int32_t slotIndex) const;
  // The slot that is filled at the end of that stage. -1 stands for the start of a run.
  Slot TryGetSlotOfStage(std::int32_t stageIndex) const;
  // The first locked slot of that kind.
  Slot TryGetNextToUnlock(HeroKey hero) const;
  bool IsNextToUnlock(const RelicSlotMetaData& slot, HeroKey hero) const {
    return TryGetNextToUnlock(hero).Get() == &slot;
  }
  bool HasUnlockedAllSlots(HeroKey hero) const { return !TryGetNextToUnlock(hero); }
  // Compares the next slots of all unlocked heroes, and returns the one for which most relics are missing.
  NextSlot TryGetNextRelicSlotMetaDataToUnlockFromAllHeros(bool isHeroSlot) const;

 private:
  void ListSlots();
  void SyncAmountOfRelics();
  void OnEquipmentCountChanged();

  const Needs _needs;

  std::map<HeroKey, std::int32_t> _relicAmount;
  std::vector<RelicSlotMetaData> _relicSlotsMetaData;
  platform::Subject<Unlocked> _onRelicSlotUnlocked;
  platform::DisposalList _disposables;
};

}  // namespace client
