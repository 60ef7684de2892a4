/*
 * Decides which relic slot a run fills next, which relics can be offered for it and whether the
 * offer can be rerolled. RelicPoolQuery holds the input: the owned relics, those already in the
 * run and the kind of picker. From it, RelicPickerConfig takes the number of filled slots to find
 * the next one, and compares the size of the remaining pool with the minimum for that slot. The
 * luck tiers are looked up by index. The checks at the end enforce what these lookups rely on,
 * such as a slot for the start of the game and at least one tier.
 */
#include "engine/config/pickers/relic_picker.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/context.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

// ---- Slots

Ptr<const RelicSlotUnlockConfig> RelicPickerConfig::GetRelicSlotUnlockConfig(std::int32_t stageIndex) const {
  // If several slots have this stage, the first one in the list is returned. The check for
  // duplicates in AssertSetupValidity relies on this.
  const auto found = std::ranges::find(SlotUnlockConfigs, stageIndex, &RelicSlotUnlockConfig::StageIndex);
  return found == SlotUnlockConfigs.end() ? nullptr : &*found;
}

std::vector<Ptr<const RelicSlotUnlockConfig>> RelicPickerConfig::GetOrderedPickerStageIndexes() const {
  // These pointers refer to the elements of SlotUnlockConfigs, so they become invalid if that list
  // is changed. The elements lie one after the other in memory, which is why the address can
  // decide between equal stages below.
  std::vector<Ptr<const RelicSlotUnlockConfig>> slots(SlotUnlockConfigs.begin(), SlotUnlockConfigs.end());
  // Slots of the same stage keep their order in the list.
  std::ranges::sort(slots, {}, [](auto slot) { return std::pair(slot->StageIndex, slot.Get()); });
  return slots;
}

std::int32_t RelicPickerConfig::GetAmountOfRelicSlotsUnlockedAtStageIndex(std::int32_t stageIndex) const {
  // A slot of the given stage itself is not counted. With slots at -1, 3 and 7, stage 3 gives 1 +
  // 1 = 2, and stage 4 gives 2 + 1 = 3.
  const auto isEarlier = [&](const RelicSlotUnlockConfig& slot) { return slot.StageIndex < stageIndex; };
  return static_cast<std::int32_t>(std::ranges::count_if(SlotUnlockConfigs, isEarlier)) + 1;
}

// ---- Candidates

std::vector<Ptr<const RelicEntityMetadata>> GetPlayerOwnedRelics(const Player& player,
                                                                 const GameMetadataController& content) {
  std::vector<Ptr<const RelicEntityMetadata>> owned;
  for (const auto& [id, data] : player.RelicData.Relics) {
    const auto relic = content.GetRelicById(id);
    // The null test must come first, because a relic in the player's data may no longer exist in
    // content.
    if (relic && relic->AppearsInPicker) owned.push_back(relic);
  }
  return owned;
}

// The context must have a game and a player, as both are dereferenced. Relics in the run are
// stored by type, so two of the same type would count once, also when the filled slots are
// counted.
RelicPoolQuery RelicPoolQuery::OfRun(const IGameContext& context, const GameMetadataController& content,
                                     bool isHeroSpecific) {
  const Game& game = *context.Game();
  RelicPoolQuery query{GetPlayerOwnedRelics(*context.Player(), content), {}, isHeroSpecific, game.InGameHeroType};
  for (const auto& relic : game.Inventory.Relics()) query.InGameRelics.Add(relic->TypeId());
  return query;
}

bool RelicPoolQuery::Fits(const RelicEntityMetadata& relic) const {
  // HeroType is optional in the metadata. A relic without a hero never equals the hero of the run,
  // so hero pickers leave it out, and generic pickers accept nothing else.
  return IsHeroPicker ? relic.HeroType == HeroTypeInGame : !relic.HeroType;
}

std::vector<platform::Guid> RelicPoolQuery::GetRelicPoolForPicker() const {
  std::vector<platform::Guid> pool;
  for (const auto relic : PlayerOwnedRelics) {
    // AppearsInPicker is tested again although GetPlayerOwnedRelics has done so, because the query
    // is plain data and can also be filled in another way.
    if (relic->AppearsInPicker && !InGameRelics.Contains(relic->Id) && Fits(*relic)) pool.push_back(relic->Id);
  }
  return pool;
}

// ---- Rerolls

std::optional<std::int32_t> RelicPickerConfig::GetRelicAmountNeededToReroll(const RelicPoolQuery& pool) const {
  // The number of relics in the run is the index of the next slot, which assumes that each filled
  // slot gave one relic. With slots at -1, 3 and 7 and two relics, slots[2] is the one for stage
  // 7. With three relics there is no next slot and no result.
  const auto slots = GetOrderedPickerStageIndexes();
  const std::size_t filled = pool.InGameRelics.Count();
  if (filled >= slots.size()) return std::nullopt;
  return slots[filled]->IsHeroSpecific ? PoolSizeForHeroPickerReroll : PoolSizeForGenericPickerReroll;
}

// The minimum depends on the next slot, but the candidates depend on IsHeroPicker of the query.
// The caller must make the two agree, or the wrong pool is counted. Having exactly the minimum is
// enough, so 6 of 6 can be rerolled.
bool RelicPickerConfig::CanReroll(const RelicPoolQuery& pool) const {
  const auto needed = GetRelicAmountNeededToReroll(pool);
  return needed && std::ssize(pool.GetRelicPoolForPicker()) >= *needed;
}

bool RelicPickerConfig::CanReroll(const RelicPoolQuery& pool, std::int64_t hardCurrencyAmount,
                                  std::int32_t rerolledAmount, IDebug& debug) const {
  const auto price = GetRerollPrice(rerolledAmount, debug);
  // Without a price, only the number of candidates matters. With a price of 20, exactly 20 gems
  // are enough.
  return (!price || hardCurrencyAmount >= *price) && CanReroll(pool);
}

std::optional<RelicPickerRerollReasonDTO> RelicPickerConfig::CanRerollWithReason(const RelicPoolQuery& pool,
                                                                                 std::int64_t hardCurrencyAmount,
                                                                                 std::int32_t rerolledAmount,
                                                                                 IDebug& debug) const {
  const auto price = GetRerollPrice(rerolledAmount, debug);
  const auto needed = GetRelicAmountNeededToReroll(pool);
  // All slots are filled, so there is no picker whose conditions could be shown.
  if (!needed) return std::nullopt;
  return RelicPickerRerollReasonDTO{price, needed, static_cast<std::int32_t>(pool.GetRelicPoolForPicker().size()),
                                    hardCurrencyAmount};
}

bool RelicPickerRerollReasonDTO::CanReroll() const {
  // Both optional values are tested before they are read. With a price of 20 and a minimum of 6,
  // 20 gems and 6 relics are enough, while 5 relics are not.
  return HardCurrencyNeededToReroll && RelicsNeededToReroll && AmountOfRelics >= *RelicsNeededToReroll &&
         AmountOfHardCurrency >= *HardCurrencyNeededToReroll;
}

// ---- Luck

Ptr<const RelicPickerLuckLevelConfig> RelicPickerLuckConfig::GetTierByIndex(std::int32_t index) const {
  return index < 0 || index >= std::ssize(Levels) ? nullptr : &Levels[static_cast<std::size_t>(index)];
}

// Needs at least one tier, which the check of RelicPickerLuckConfig demands. With 4 tiers, index 2
// gives the third one, and index 9 gives the last one, at index 3.
const RelicPickerLuckLevelConfig& RelicPickerLuckConfig::GetTierByIndexSafe(std::int32_t index) const {
  const auto tier = GetTierByIndex(index);
  return tier ? *tier : *GetTierByIndex(static_cast<std::int32_t>(Levels.size()) - 1);
}

// ---- Checks and descriptions

void RelicPickerConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  const auto check = [&assert](bool holds, std::string_view rule) {
    assert.IsTrue(holds, fmt::format("[RelicPickerConfig] {}", rule), nullptr);
  };
  check(PoolSizeForHeroPickerReroll >= 0, "PoolSizeForHeroPickerReroll >= 0");
  check(PoolSizeForGenericPickerReroll >= 0, "PoolSizeForGenericPickerReroll >= 0");
  check(AmountOfRelicsInGenericPicker >= 0, "AmountOfRelicsInGenericPicker >= 0");
  check(AmountOfRelicsInHeroPicker >= 0, "AmountOfRelicsInHeroPicker >= 0");
  assert.AssertIntegrity(RelicPickerLuckConfig, source, false);
  assert.AssertIntegrity(RelicPickerRvRerollConfig, source, false);

  // The loop must use references, because the addresses are compared below. A copy would never
  // have the address of the element that the lookup finds, so every slot would be reported.
  for (const RelicSlotUnlockConfig& slot : SlotUnlockConfigs) {
    assert.AssertIntegrity(slot, source, false);
    // The lookup returns the first slot with this stage. For stages -1, 3, 3 the third slot finds
    // the second one instead of itself and is reported, while the second slot passes.
    if (GetRelicSlotUnlockConfig(slot.StageIndex).Get() != &slot) {
      assert.ThrowIntegrityError(fmt::format("[RelicPickerConfig] Duplicate stage index {}", slot.StageIndex), source);
    }
    // A slot must not unlock before the player owns enough relics to fill its picker. With 3
    // relics in a picker, a requirement of 3 passes and 2 fails.
    check(slot.AmountOfRelicsUnlocked >= GetAmountOfRelicsInPicker(slot),
          slot.IsHeroSpecific ? "AmountOfRelicsUnlocked >= AmountOfRelicsInHeroPicker"
                              : "AmountOfRelicsUnlocked >= AmountOfRelicsInGenericPicker`");
  }
  if (!GetStartOfGameRelicsPickerConfig()) {
    assert.ThrowIntegrityError("[RelicPickerConfig] missing picker with index -1 as the start of the game picker",
                               source);
  }
}

void RelicPickerConfig::Describe(Description<RelicPickerConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicPickerConfig", "Varnhold.Core.Data")
      .Member<&RelicPickerConfig::PoolSizeForGenericPickerReroll>("PoolSizeForGenericPickerReroll")
      .Member<&RelicPickerConfig::PoolSizeForHeroPickerReroll>("PoolSizeForHeroPickerReroll")
      .Member<&RelicPickerConfig::AmountOfRelicsInHeroPicker>("AmountOfRelicsInHeroPicker")
      .Member<&RelicPickerConfig::AmountOfRelicsInGenericPicker>("AmountOfRelicsInGenericPicker")
      .Member<&RelicPickerConfig::RerollPrice>("RerollPrice")
      .Member<&RelicPickerConfig::RelicPickerRvRerollConfig>("RelicPickerRvRerollConfig")
      .Member<&RelicPickerConfig::RelicPickerLuckConfig>("RelicPickerLuckConfig")
      .Member<&RelicPickerConfig::SlotUnlockConfigs>("SlotUnlockConfigs");
}

void RelicSlotUnlockConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // StartOfGame is the lowest valid index, so that slot comes first when the slots are sorted.
  assert.IsTrue(StageIndex >= StartOfGame, "[RelicSlotUnlockConfig] StageIndex >= -1", nullptr);
  assert.IsTrue(AmountOfRelicsUnlocked >= 0, "[RelicSlotUnlockConfig] AmountOfRelicsUnlocked >= 0", nullptr);
  if (LockedSlotFallbackSymbolPicker) assert.AssertIntegrity(*LockedSlotFallbackSymbolPicker, source, false);
}

void RelicSlotUnlockConfig::Describe(Description<RelicSlotUnlockConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicSlotUnlockConfig", "Varnhold.Core.Data")
      .Member<&RelicSlotUnlockConfig::IsHeroSpecific>("IsHeroSpecific")
      .Member<&RelicSlotUnlockConfig::StageIndex>("StageIndex")
      .Member<&RelicSlotUnlockConfig::AmountOfRelicsUnlocked>("AmountOfRelicsUnlocked")
      .Member<&RelicSlotUnlockConfig::LockedSlotFallbackSymbolPicker>("LockedSlotFallbackSymbolPicker");
}

void RelicPickerLuckConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // GetTierByIndexSafe falls back to the last tier, so there must be one.
  assert.IsNotNullOrEmpty(Levels, "[RelicPickerLuckConfig] Levels is null", nullptr);
  assert.AssertIntegrity(Levels, source, false);
  assert.IsTrue(PointsFromReroll > 0, "[RelicPickerLuckConfig] PointsFromReroll has to be > 0", nullptr);
  assert.IsTrue(PointsFromPick > 0, "[RelicPickerLuckConfig] PointsFromPick has to be > 0", nullptr);
}

void RelicPickerLuckConfig::Describe(Description<RelicPickerLuckConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicPickerLuckConfig", "Varnhold.Core.Data")
      .Member<&RelicPickerLuckConfig::Levels>("Levels")
      .Member<&RelicPickerLuckConfig::PointsFromReroll>("PointsFromReroll")
      .Member<&RelicPickerLuckConfig::PointsFromPick>("PointsFromPick");
}

void RelicPickerLuckLevelConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  // Only the weights are required. The list of guaranteed rarities may be empty.
  assert.IsFalse(RarityChances.empty(), "[RelicPickerLuckLevelConfig] RarityChances is empty", nullptr);
}

void RelicPickerLuckLevelConfig::Describe(Description<RelicPickerLuckLevelConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicPickerLuckLevelConfig", "Varnhold.Core.Data")
      .Member<&RelicPickerLuckLevelConfig::RarityChances>("RarityChances")
      .Member<&RelicPickerLuckLevelConfig::GuaranteedRarities>("GuaranteedRarities")
      .Member<&RelicPickerLuckLevelConfig::PointsForNextTier>("PointsForNextTier")
      .Member<&RelicPickerLuckLevelConfig::ContentLocker>("ContentLocker");
}

void RelicPickerRvRerollConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  // The chance is a fraction, so the default of 0.1 means 10%. Both 0 and 1 are allowed.
  assert.IsTrue(RerollOfferChance01 >= 0 && RerollOfferChance01 <= 1,
                "[RelicPickerRvRerollConfig] RerollOfferChance01 has to be between 0 and 1", nullptr);
  assert.IsTrue(MinRelicPickNumberToOffer > 0, "[RelicPickerRvRerollConfig] MinRelicPickNumberToOffer has to be > 0",
                nullptr);
}

void RelicPickerRvRerollConfig::Describe(Description<RelicPickerRvRerollConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicPickerRvRerollConfig", "Varnhold.Core.Data")
      .Member<&RelicPickerRvRerollConfig::RerollCooldown>("RerollCooldown")
      .Member<&RelicPickerRvRerollConfig::RerollOfferChance01>("RerollOfferChance01")
      .Member<&RelicPickerRvRerollConfig::MinRelicPickNumberToOffer>("MinRelicPickNumberToOffer");
}

}  // namespace engine
