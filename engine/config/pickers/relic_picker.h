// A run has slots for relics. Each slot is filled by one picker: the first one at the start of the run, and the others
// after certain stages. The pickers offer only relics that the player owns.
#pragma once

#include <optional>

#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/model/lockers/content_locker.h"
#include "engine/model/primitives/escalating_price.h"
#include "engine/model/run/entity_pick.h"
#include "platform/core/date_time.h"

namespace engine {

class GameMetadataController;
class IGameContext;
class Player;
class RelicEntityMetadata;

struct RelicSlotUnlockConfig final : IGameIntegrityTestable {
  static constexpr std::int32_t StartOfGame = -1;

  bool IsHeroSpecific = false;  // if true, for relics of the run's hero; otherwise for relics without a hero
  std::int32_t StageIndex = 0;  // the stage after which the slot is filled, or StartOfGame
  // The slot is locked if the player owns fewer relics of its kind.
  std::int32_t AmountOfRelicsUnlocked = 0;
  std::optional<EntityPickMetadataEditorProxy> LockedSlotFallbackSymbolPicker;  // the engine doesn't use it

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicSlotUnlockConfig>& type);
};

struct RelicPickerLuckLevelConfig final : IGameIntegrityTestable {
  WeightedRarities RarityChances;
  std::vector<RarityType> GuaranteedRarities;  // for the first options
  std::int32_t PointsForNextTier = 10;
  platform::Ref<const IContentLocker> ContentLocker =
      UnlockedContentLocker::Instance();  // a locked tier is never reached

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicPickerLuckLevelConfig>& type);
};

// Picks and rerolls give points. With enough points the run reaches the next tier, which has better pickers.
struct RelicPickerLuckConfig final : IGameIntegrityTestable {
  std::vector<RelicPickerLuckLevelConfig> Levels;
  std::int32_t PointsFromReroll = 1;
  std::int32_t PointsFromPick = 3;

  platform::Ptr<const RelicPickerLuckLevelConfig> GetTierByIndex(std::int32_t index) const;
  // If there is no tier with this index, returns the last one.
  const RelicPickerLuckLevelConfig& GetTierByIndexSafe(std::int32_t index) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicPickerLuckConfig>& type);
};

// The conditions for a reroll by watching an advert.
struct RelicPickerRvRerollConfig final : IGameIntegrityTestable {
  platform::TimeSpan RerollCooldown = platform::TimeSpan::FromMinutes(10);
  float RerollOfferChance01 = 0.1f;
  std::int32_t MinRelicPickNumberToOffer = 2;  // starting at 1

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicPickerRvRerollConfig>& type);
};

// What a reroll needs and what the player has, for showing it.
struct RelicPickerRerollReasonDTO {
  std::optional<std::int32_t> HardCurrencyNeededToReroll;
  std::optional<std::int32_t> RelicsNeededToReroll;
  std::int32_t AmountOfRelics = 0;
  std::int64_t AmountOfHardCurrency = 0;

  bool CanReroll() const;
};

// Everything that determines which relics a picker can offer. It is plain data, because the client also uses it without
// a run.
struct RelicPoolQuery {
  std::vector<platform::Ptr<const RelicEntityMetadata>> PlayerOwnedRelics;
  platform::OrderedSet<platform::Guid> InGameRelics;
  bool IsHeroPicker = false;
  HeroType HeroTypeInGame{};

  static RelicPoolQuery OfRun(const IGameContext& context, const GameMetadataController& content, bool isHeroSpecific);

  // Whether the picker can offer this kind of relic.
  bool Fits(const RelicEntityMetadata& relic) const;
  // The owned relics that the picker can offer and that are not in the run, in their order.
  std::vector<platform::Guid> GetRelicPoolForPicker() const;
};

// The player's relics that pickers may offer, in the order of the player's collection. Relics that are missing in
// content are left out.
std::vector<platform::Ptr<const RelicEntityMetadata>> GetPlayerOwnedRelics(const Player& player,
                                                                           const GameMetadataController& content);

class RelicPickerConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // A picker with fewer candidates cannot be rerolled.
  std::int32_t PoolSizeForGenericPickerReroll = 6;
  std::int32_t PoolSizeForHeroPickerReroll = 6;
  std::int32_t AmountOfRelicsInHeroPicker = 3;
  std::int32_t AmountOfRelicsInGenericPicker = 3;
  EscalatingPrice RerollPrice;  // in gems
  engine::RelicPickerRvRerollConfig RelicPickerRvRerollConfig;
  engine::RelicPickerLuckConfig RelicPickerLuckConfig;
  std::vector<RelicSlotUnlockConfig> SlotUnlockConfigs;

  platform::Ptr<const RelicSlotUnlockConfig> GetRelicSlotUnlockConfig(std::int32_t stageIndex) const;
  platform::Ptr<const RelicSlotUnlockConfig> GetStartOfGameRelicsPickerConfig() const {
    return GetRelicSlotUnlockConfig(RelicSlotUnlockConfig::StartOfGame);
  }
  // The slots, in the order in which a run fills them.
  std::vector<platform::Ptr<const RelicSlotUnlockConfig>> GetOrderedPickerStageIndexes() const;
  // The number of slots before that stage, plus one.
  std::int32_t GetAmountOfRelicSlotsUnlockedAtStageIndex(std::int32_t stageIndex) const;
  std::int32_t GetAmountOfRelicsInPicker(const RelicSlotUnlockConfig& slot) const {
    return slot.IsHeroSpecific ? AmountOfRelicsInHeroPicker : AmountOfRelicsInGenericPicker;
  }

  const RelicPickerLuckLevelConfig& GetRelicRarityLuckModifier(std::int32_t tierIndex) const {
    return RelicPickerLuckConfig.GetTierByIndexSafe(tierIndex);
  }

  std::optional<std::int32_t> GetRerollPrice(std::int32_t rerolledAmount, IDebug& debug) const {
    return RerollPrice.GetPrice(rerolledAmount, debug);
  }
  // Whether there are enough candidates for the next slot.
  bool CanReroll(const RelicPoolQuery& pool) const;
  // Also checks whether the player can pay, if there is a price.
  bool CanReroll(const RelicPoolQuery& pool, std::int64_t hardCurrencyAmount, std::int32_t rerolledAmount,
                 IDebug& debug) const;
  // Returns nothing if all slots are filled.
  std::optional<RelicPickerRerollReasonDTO> CanRerollWithReason(const RelicPoolQuery& pool,
                                                                std::int64_t hardCurrencyAmount,
                                                                std::int32_t rerolledAmount, IDebug& debug) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicPickerConfig>& type);

 private:
  std::optional<std::int32_t> GetRelicAmountNeededToReroll(const RelicPoolQuery& pool) const;
};

}  // namespace engine
