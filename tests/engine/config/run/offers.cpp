/*
 * Checks the settings that price and limit what a run offers: revives, spin investments, shop
 * prices, difficulty and the loot goblin. The calculation tests fill a config by hand and compare
 * results at the edges of its range. The validation tests take a config from the bench or from
 * JSON, spoil one or two values and compare the reported failures. ChecksFailedBy returns the
 * whole list of failures, so an exact match also proves that nothing else was reported, whereas
 * FirstFailureOf returns one message, or an empty string if there is none.
 */
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/run/revive_config.h"
#include "engine/config/run/spin_investment_config.h"
#include "platform/core/json.h"
#include "tests/support/game_bench.h"
#include "tests/support/recorded_checks.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;

// The index counts from zero. Past the end there is no offer, unless InfiniteEscalation repeats
// the last entry, so index 7 gives 30. A negative index throws, and an empty list gives no offer
// even with escalation on.
TEST(ReviveConfig, OffersItsEntriesInTurnAndTheLastOneOnlyIfItEscalatesForEver) {
  ReviveConfig config;
  EXPECT_FALSE(config.GetOffer(0));

  const auto entries = Make<EscalatingReviveConfig>();
  // The config shares this object with the test, so entries added or cleared later are seen
  // through config.
  config.ReviveEntries = entries;
  for (const std::int32_t price : {10, 30}) {
    const auto entry = Make<ReviveConfigEntry>();
    entry->GemPrice = price;
    entries->Values.push_back(entry);
  }
  EXPECT_EQ(config.GetOffer(0).value().GemPrice, 10);
  EXPECT_EQ(config.GetOffer(1).value().GemPrice, 30);
  EXPECT_FALSE(config.GetOffer(2));
  EXPECT_THROW(config.GetOffer(-1), platform::ArgumentException);

  entries->InfiniteEscalation = true;
  EXPECT_EQ(config.GetOffer(7).value().GemPrice, 30);
  entries->Values.clear();
  EXPECT_FALSE(config.GetOffer(0));
}

// The highest stake is the smallest of MaxInvestment, the stage's spins divided by the ratio and
// the spins remaining, but at least 1. For example, 39 / 10 gives 3, below both 5 and 12, so the
// options are 1, 2 and 3. With 5 spins the division gives 0 and the floor of 1 applies; a ratio of
// 0 also leaves just 1.
TEST(SpinInvestmentConfig, TheLowestLimitBoundsTheStake) {
  const struct {
    std::int32_t Max, Ratio, StageSpins, Remaining;
    std::vector<std::int32_t> Options;
  } cases[] = {
      {5, 10, 39, 12, {1, 2, 3}}, {5, 10, 30, 2, {1, 2}}, {2, 1, 7, 7, {1, 2}}, {5, 10, 5, 5, {1}}, {5, 0, 30, 30, {1}},
  };
  for (const auto& [max, ratio, stageSpins, remaining, options] : cases) {
    SpinInvestmentConfig config;
    config.MaxInvestment = max;
    config.SpinsToInvestmentIncreaseRatio = ratio;
    EXPECT_EQ(config.GetOptions(stageSpins, remaining), options);
  }
}

// Gains flatten out: stage 2 gives 14 and stage 1000 only 43. A negative stage is accepted and
// gives 4.
TEST(InGameShopConfig, StagesPayMoreAndMoreSlowly) {
  InGameShopCurrencyGainConfig gain;
  gain.BaseValue = 8;
  gain.GrowthFactor = 20;
  gain.Divisor = 2;
  EXPECT_EQ(gain.Get(-3), 4);
  EXPECT_EQ(gain.Get(2), 14);
  EXPECT_EQ(gain.Get(1000), 43);
  // Rounding goes down to a multiple of 5, so 14 becomes 10 rather than 15, and a gain below 5
  // becomes 0.
  gain.Rounding = 5;
  EXPECT_EQ(gain.Get(0), 0);
  EXPECT_EQ(gain.Get(2), 10);
}

TEST(InGameShopConfig, BoostersAndUpgradesMultiplyASymbolsPrice) {
  GameBench bench;
  const auto booster = Make<EntityBoosterMetadata>();
  booster->Id = Guid::New();
  booster->Rarity = RarityType::Epic;
  bench.Content.EntityBoosters.push_back(booster);
  const Guid symbol = bench.OwnNewSymbol().TypeId();
  InGameShopConfig config;
  config.SymbolRarityToPrice = {{RarityType::Common, 10}};
  config.BoosterRarityPriceMultiplier = {{RarityType::Epic, 1.5f}};
  config.UpgradeRarityPriceMultiplier = {{RarityType::Common, 1.25f}};

  const auto& content = bench.Get<GameMetadataController>();
  // Both multipliers apply and the fraction is dropped: 10 * 1.5 * 1.25 = 18.75 gives 18. The
  // booster's factor is looked up by the booster's rarity, the upgrade's by the symbol's.
  EXPECT_EQ(config.GetEntityPrice(SymbolMetadataReferences(symbol, booster->Id, true), content), 18);
  // A booster id that the content does not know leaves the price unchanged instead of failing.
  EXPECT_EQ(config.GetEntityPrice(SymbolMetadataReferences(symbol, Guid::New(), false), content), 10);
}

TEST(InGameShopConfig, BoosterPacksAreCheckedOnlyWhereTheyAreSold) {
  GameBench bench;
  InGameShopConfig& config = bench.Configure(&GameConfigMetadata::InGameShopConfig);
  config.AmountOfBoosterPacksToSell = 1;
  config.BoosterPackRarityToPrice.Set(RarityType::Epic, 0);
  config.UpgradeEscalatingPrice.reset();
  EXPECT_THAT(ChecksFailedBy(config, bench.Services),
              testing::ElementsAre("[InGameShopConfig] BoosterPackRarityToPrice must be greater than 0", "absent"));

  // The zero pack price and the missing upgrade price are still in place, but with no packs for
  // sale neither is reported. The missing symbol price is.
  config.AmountOfBoosterPacksToSell = 0;
  config.SymbolRarityToPrice.Remove(RarityType::Legendary);
  EXPECT_THAT(
      ChecksFailedBy(config, bench.Services),
      testing::ElementsAre("[InGameShopConfig] SymbolRarityToPrice does not contain a price for rarity: Legendary"));
  // Without an escalating price there is no upgrade price to return, and the call reports that as
  // an empty result.
  EXPECT_FALSE(config.GetEntityUpgradePrice(0, bench.Debug));
}

TEST(InGameShopConfig, HardCurrencyHasToBeWorthSomething) {
  GameBench bench;
  InGameShopConfig& config = bench.Configure(&GameConfigMetadata::InGameShopConfig);
  config.HardCurrencyToInGameCurrencyExchangeRate = 0;
  EXPECT_THAT(ChecksFailedBy(config, bench.Services), testing::ElementsAre(testing::HasSubstr("ExchangeRate")));
}

// The values sit at or near the limits, so the table shows which bounds are exclusive: BaseStep
// accepts 0.39 but refuses both 0 and 0.4. They are raw JSON text, which is why the times carry
// their own quotes.
TEST(DynamicDifficultyConfig, KeepsEachNumberWithinItsBounds) {
  GameBench bench;
  const struct {
    std::string Key;
    std::vector<std::string> Allowed, Refused;
  } cases[] = {
      {"AmountOfSpinsToAverage", {"1"}, {"0"}},
      {"MaxStageDifficultyModifer", {"2"}, {"1"}},
      {"AmountOfSpinSimulations", {"null", "1"}, {"0", "2000000000"}},
      {"DefaultWorldTargetTime", {R"("00:00:01")"}, {R"("00:00:00")"}},
      {"BaseStep", {"0.39"}, {"0", "0.4"}},
      {"MinStep", {"0.19"}, {"0", "0.2"}},
      {"MinTarget", {"0", "0.49"}, {"-0.1", "0.5"}},
      {"VolatilityAmplitude", {"0", "9.9"}, {"-1", "10"}},
      {"AverageTimeBuffer", {"0", "4.9"}, {"-1", "5"}},
      {"MaxTargetOverflow", {"0"}, {"-0.1"}},
      {"PerformanceMultiplier", {"2.9"}, {"0", "3"}},
      {"SpinTimeEstimateInSeconds", {"1", "29"}, {"0", "30"}},
      {"GamesToAverageMDDA", {"1"}, {"0"}},
      {"LowestLuckModifierDifficultyMultiplier", {"1"}, {"0", "1.1"}},
  };
  // Starts from the default config and overrides a single key, so a failure can only come from
  // that key. The read must return an empty result, which guards against a misspelt key passing
  // unnoticed.
  const auto failureWith = [&](const std::string& key, const std::string& value) {
    DynamicDifficultyConfig config;
    EXPECT_TRUE(platform::ReadJson("{\"" + key + "\": " + value + "}", config).empty()) << key;
    return FirstFailureOf(config, bench.Services);
  };
  for (const auto& [key, allowed, refused] : cases) {
    for (const std::string& value : allowed) EXPECT_EQ(failureWith(key, value), "") << key << " " << value;
    for (const std::string& value : refused) {
      EXPECT_THAT(failureWith(key, value), testing::StartsWith("[DynamicDifficultyConfig] " + key)) << value;
    }
  }
  // Kept out of the table because this message does not start with the config's name and the key.
  EXPECT_EQ(failureWith("ScoreSelectorConfig", "null"), "Integrity failed on null");
}

TEST(LootGoblinConfig, TheExtensionIsSoldForRealMoney) {
  GameBench bench;
  LootGoblinConfig& config = bench.Configure(&GameConfigMetadata::LootGoblinConfig);
  // A fresh id matches no bundle, so the check on the bundle's type fails.
  config.ExtendStageBundleId = Guid::New();
  EXPECT_THAT(
      ChecksFailedBy(config, bench.Services),
      testing::ElementsAre("[LootGoblinConfig] ExtendStageBundleId is not of type PremiumShopIAPBundleMetadata"));
}

}  // namespace
}  // namespace engine
