/*
 * Checks the configuration behind entity pickers: rarity chances, validation messages, relic
 * slots, rerolls and booster packs. Most records are read from short JSON texts that name only the
 * fields under test and leave the rest at their defaults. Validation tests compare the first
 * reported failure, while the others set up a bench with content and a run and query the result
 * directly.
 */
#include "engine/config/entities/booster_pack.h"
#include "engine/config/pickers/post_picker_offers.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/spare/upgrade_costs.h"
#include "platform/core/description.h"
#include "platform/core/json.h"
#include "tests/support/picker_bench.h"
#include "tests/support/recorded_checks.h"

namespace engine {
namespace {

using platform::Make;
using enum RarityType;

template <class Record>
platform::Ref<Record> Read(std::string_view text) {
  // Starts out null and is filled by ReadJson, whose empty result means that there were no errors.
  platform::Ref<Record> record;
  EXPECT_TRUE(platform::ReadJson(text, record).empty()) << text;
  return record;
}

TEST(PickerConfig, BaseChancesAddUpToOneOnceRead) {
  GameBench bench;
  // The null entry is dropped, and the chances 30 and 10 are divided by their sum of 40. The first
  // becomes 0.75, which a float holds exactly, so comparing for equality is fine.
  const auto config =
      Read<EntityPickConfig>(R"({"BaseRarityChances": [{"_chance": 30, "Result": "Rare"}, null, {"_chance": 10}]})");

  ASSERT_EQ(config->BaseRarityChances().size(), 2u);
  EXPECT_EQ(config->BaseRarityChances()[0]->Result, Rare);
  EXPECT_EQ(config->BaseRarityChances()[0]->Chance(), 0.75f);
}

TEST(PickerConfig, SaysWhatIsWrong) {
  GameBench bench;
  // Supplies a luck configuration that passes, so the slots alone decide the result.
  const auto relicSlots = [](const std::string& slots) {
    return Read<RelicPickerConfig>(
        R"({"RelicPickerLuckConfig": {"Levels": [{"RarityChances": [{}]}]}, "SlotUnlockConfigs": )" + slots + "}");
  };
  // Each record is paired with its expected first failure, where an empty text means that it
  // passes. Omitted fields matter: Regular and Mid both stay at weight 1 and so break the strict
  // order, two empty boost chances share one default rarity, and two slots without a StageIndex
  // collide at 0. A cooldown of exactly one day already breaks the limit, while a null cooldown is
  // accepted.
  const std::pair<platform::Ref<const IGameIntegrityTestable>, std::string_view> cases[] = {
      {Read<EntityLuckModifiersConfig>(R"({"NewEntityLuckConfig": {"NewEntityWeights": {"High": 2}}})"),
       "[NewEntityLuckConfig] luck bonus of Regular needs to be smaller then luck bonus of Mid\nRegular: 1\nMid: 1"},
      {Read<UpgradedSymbolInPickerConfig>(R"({"TargetStageForMaxUpgradedSymbolChance": 50})"), ""},
      {Read<UpgradedSymbolInPickerConfig>(R"({"UpgradedSymbolExponent": 6})"),
       "[UpgradedSymbolInPickerConfig] UpgradedSymbolExponent >= 1 && UpgradedSymbolExponent <= 5"},
      {Read<PostPickerBoostRvOfferConfig>(R"({"CooldownBetweenOffers": "1.00:00:00"})"),
       "[PostPickerRvOfferConfig] CooldownBetweenOffers < 24 hours"},
      {Read<PostPickerBoostRvOfferConfig>(R"({"CooldownBetweenOffers": null, "BoostRarityChances": [{}]})"), ""},
      {Read<PostPickerBoostRvOfferConfig>(R"({"BoostRarityChances": [{}, {}]})"),
       "[PostPickerBoostRvOfferConfig] BoostRarityChances has duplicate rarities"},
      {relicSlots(R"([{"StageIndex": -1, "AmountOfRelicsUnlocked": 3}])"), ""},
      {relicSlots(R"([{"AmountOfRelicsUnlocked": 3}, {}])"), "(): [RelicPickerConfig] Duplicate stage index 0"},
      {relicSlots(R"([{"AmountOfRelicsUnlocked": 2, "IsHeroSpecific": true}])"),
       "[RelicPickerConfig] AmountOfRelicsUnlocked >= AmountOfRelicsInHeroPicker"},
      {relicSlots("[]"), "(): [RelicPickerConfig] missing picker with index -1 as the start of the game picker"},
      {Read<EntitiesUpgradeConfig>(R"({"upgradeCosts": {"Common": [{}], "Rare": [{}]}})"),
       "Missing Epic upgrade data."},
      {Read<ReplaceSymbolsStageEndEventMetadata>("{}"), "FallBackPicker is null"},
      {Read<ReplaceSymbolsStageEndEventMetadata>(R"({"FallBackPicker": {"AmountOfUpgraded": 4}})"),
       "AmountOfUpgraded <= TotalPickAmount"}};

  for (const auto& [record, failure] : cases) EXPECT_EQ(FirstFailureOf(*record, bench.Services), failure);
}

TEST(RelicSlots, NeedARelicPickAtTheirStageInEveryWorld) {
  PickerBench bench;
  const auto world = Read<WorldMetadata>(
      R"({"TargetStagesToComplete": 1, "MinStageNumberForTokenRewards": 1, "MaxOrDefaultBoardSize": {"x": 1, "y": 1}})");
  // The position in this array becomes the stage index: stage 0 ends with a relic pick and stage 1
  // with a symbol pick.
  const platform::Ref<const IStageEndEventMetadata> events[] = {Make<RelicPickStageEndEventMetadata>(),
                                                                Make<SymbolPickStageEndEventMetadata>()};
  for (const auto& event : events) {
    const auto stage = Read<StageMetadata>(R"({"Cost": 1, "Spins": 1})");
    stage->EndEvent = event;
    world->StagesTemplate.Stages.push_back(stage);
  }

  // Index -1 is the start of the game and needs no stage. Index 0 has its relic pick, index 1
  // offers symbols instead, and index 2 lies past the last stage.
  for (const auto& [stageIndex, isValid] : {std::pair{-1, true}, {0, true}, {1, false}, {2, false}}) {
    bench.Relics.SlotUnlockConfigs = {Slot(stageIndex, 1)};
    EXPECT_EQ(FirstFailureOf(*world, bench.Services).empty(), isValid) << stageIndex;
  }
}

TEST(RelicSlots, AllowARerollByTheSlotThatIsFilledNext) {
  PickerBench bench;
  RelicPickerConfig& config = bench.Relics;
  // The slots are listed against their stage order on purpose: the generic one at -1 is filled
  // first, the hero one at 2 after it.
  config.SlotUnlockConfigs = {Slot(2, 1, /*isHeroSpecific=*/true), Slot(-1, 1)};
  config.PoolSizeForGenericPickerReroll = 2;
  config.PoolSizeForHeroPickerReroll = 3;
  // Builds the query anew at each call, because the run changes in the course of the test.
  const auto pool = [&] { return RelicPoolQuery::OfRun(bench.Context(), bench.Get<GameMetadataController>(), false); };
  bench.Player.RelicData.Relics[platform::Guid::New()];  // one that content has dropped
  bench.AddRelic().AppearsInPicker = false;
  bench.AddRelic(HeroType::StartingHero);
  const Ids candidates{bench.AddRelic().Id, bench.AddRelic().Id};

  // The dropped relic, the one hidden from pickers and the hero's own are all left out. The two
  // remaining just meet the generic pool size of 2.
  EXPECT_EQ(pool().GetRelicPoolForPicker(), candidates);
  // The first reroll costs 10, so 10 is enough and 9 is not.
  EXPECT_TRUE(config.CanReroll(pool(), 10, 0, bench.Debug));
  EXPECT_FALSE(config.CanReroll(pool(), 9, 0, bench.Debug));
  EXPECT_TRUE(config.CanRerollWithReason(pool(), 10, 0, bench.Debug)->CanReroll());
  // After the last price, the two functions give different answers.
  EXPECT_TRUE(config.CanReroll(pool(), 0, 2, bench.Debug));
  EXPECT_FALSE(config.CanRerollWithReason(pool(), 99, 2, bench.Debug)->CanReroll());

  // This fills the generic slot, so the hero slot is next. Its pool must hold 3 relics, but only
  // one was added for a hero.
  bench.PutIntoRun(bench.AddRelic());
  EXPECT_FALSE(config.CanReroll(pool()));
  bench.PutIntoRun(bench.AddRelic());
  // Both slots are now filled, and the result itself is null. Above, after the last price, there
  // was a result that said no.
  EXPECT_FALSE(config.CanRerollWithReason(pool(), 99, 0, bench.Debug));
}

TEST(RelicSlots, CountOnlyOwnedRelicsThatAppearInPickers) {
  GameBench bench;
  // The visible relic is added last, which is why back() finds it at the end.
  for (const bool appears : {false, true}) {
    const auto relic = platform::Make<RelicEntityMetadata>();
    relic->Id = platform::Guid::New();
    relic->AppearsInPicker = appears;
    bench.Content.Relics.push_back(relic);
    bench.Player.RelicData.Relics.Set(relic->Id, {});
  }
  // An owned id that the content doesn't know must be skipped as well.
  bench.Player.RelicData.Relics.Set(platform::Guid::New(), {});
  bench.Load();
  const auto owned = GetPlayerOwnedRelics(bench.Player, bench.Get<GameMetadataController>());
  ASSERT_EQ(owned.size(), 1u);
  EXPECT_EQ(owned[0]->Id, bench.Content.Relics.back()->Id);
}

TEST(BoosterPack, AppliesOnlyWhereEnoughSymbolsCanTakeABooster) {
  GameBench bench;
  BoosterPackMetadata pack;
  // Two symbols must be able to take a booster. Of the four added first, just one can: the others
  // are not boostable, already boosted or empty. One more plain symbol makes the pack applicable.
  pack.BoostAmount = 2;
  bench.OwnNewSymbol();
  bench.OwnNewSymbol([](auto& symbol) { symbol.IsBoostable = false; });
  Symbol& boosted = bench.OwnNewSymbol();
  boosted.References = SymbolMetadataReferences(boosted.TypeId(), platform::Guid::New());
  bench.Game->Inventory.AddEmptySymbol();

  EXPECT_FALSE(pack.IsApplicable(bench.Game->Inventory, bench.Get<GameMetadataController>()));
  bench.OwnNewSymbol();
  EXPECT_TRUE(pack.IsApplicable(bench.Game->Inventory, bench.Get<GameMetadataController>()));
}

}  // namespace
}  // namespace engine
