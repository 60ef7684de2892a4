/*
 * Checks relic prices and upgrades, the pool of starting relics, the validation of shop settings,
 * and what a relic chest gives. The Shop fixture adds a helper that spoils a copy of a record and
 * returns the first failure. The Chest fixture builds on it and acts as the relic service itself,
 * so a test controls both the random draws and the relic picked from a pool. Chest contents are
 * compared in order, and leftover draws fail the test.
 */
#include "engine/config/rewards/atomic_rewards.h"
#include "engine/config/shop/advert_offers.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/contracts/relics.h"
#include "engine/model/primitives/constant_providers.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/relic_bench.h"
#include "tests/support/scripted_random.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;
using enum RarityType;

constexpr HeroType Hero = HeroType::StartingHero;

struct Shop : testing::Test, RelicBench {
  // The failure of a copy of the record after `change`.
  template <class Record, class Change>
  std::string FailureOf(Record record, Change change) {
    change(record);
    return FirstFailureOf(record, Services);
  }
};

TEST_F(Shop, GenericRelicsCostMoreAndDiscountsRoundInTheShopsFavour) {
  // The relic without a hero costs 1.5 times as much, rounded down: 3 replicas become 4 and 101
  // becomes 151.
  EXPECT_EQ(Upgrades.GetPlayerAgnosticLevelUpUpgradeData(Rare, 0, Hero), (RelicUpgradeData{3, 101}));
  EXPECT_EQ(Upgrades.GetPlayerAgnosticLevelUpUpgradeData(Rare, 0, {}), (RelicUpgradeData{4, 151}));
  // A level far past the last one gives the full accumulated cost instead of failing, whereas a
  // negative level throws.
  EXPECT_EQ(Upgrades.GetPlayerAgnosticAccumulatedUpgradeCost(Rare, 99, {}), (RelicUpgradeData{49, 1049}));
  EXPECT_THROW(Upgrades.GetPlayerAgnosticLevelUpUpgradeData(Rare, -1, Hero), platform::Exception);

  const Guid id = Guid::New();
  Player.PlayerRelicsData.SetDiscountProportion(id, 0.25f, Debug);
  EXPECT_EQ(Upgrades.GetPlayerAwareLevelUpUpgradeData(Rare, 1, Player, id, Hero), (RelicUpgradeData{8, 75}));
  // At the highest level there is no further upgrade, which is reported as an empty result and not
  // as an exception.
  EXPECT_EQ(Upgrades.GetPlayerAwareLevelUpUpgradeData(Rare, 3, Player, id, Hero), std::nullopt);
}

TEST_F(Shop, ASingleRelicIsPricedByItsNextLevel) {
  struct PlusThousand final : IUnaryIntFormula<std::int32_t> {
    std::int32_t GetFormulaOutput(std::int32_t number) const override { return number + 1000; }
    void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  };
  RelicShopDirectPurchaseConfig pricing;
  pricing.PricePerReplica = {{Common, 3}};
  pricing.NewRelicAdditionalPrice = {{Common, 7}};
  pricing.PriceMultiplier = {{Common, {1, 0.5f}}};
  // The two multiplier lists are indexed by the relic's level, and a level past the end of a list
  // uses its last entry.
  pricing.RelicAmountMultiplier = {{Common, {2, 1, 0.5f}}};
  pricing.PriceModiferFunction = Make<PlusThousand>();
  const RelicEntityMetadata& relic = AddRelic({});
  const auto offer = [&](platform::Ptr<const PlayerRelicData> owned) {
    return std::pair(pricing.GetReplicasAmount(owned, relic, Upgrades), pricing.GetPrice(owned, relic, Upgrades));
  };

  // The price is replicas * 3 * multiplier + 7, and the formula then adds 1000: 8 * 3 * 1 + 7 = 31
  // gives 1031.
  EXPECT_THAT(offer(nullptr), Pair(8, 1031));
  PlayerRelicData owned{.TypeId = relic.Id, .Level = 1};
  // Level 1 halves the price of the replicas, but not the flat 7: 15 * 3 * 0.5 + 7 = 29.5, cut to
  // 29.
  EXPECT_THAT(offer(owned), Pair(15, 1029));
  owned.Level = 3;  // the highest: the last cost counts, as for a hero's relic
  // Level 3 takes the last entry, 0.5, of both lists. The price is 10 * 3 * 0.5 + 7 = 22, plus
  // 1000.
  EXPECT_THAT(offer(owned), Pair(10, 1022));
  // With no upgrade costs for the rarity there is nothing to derive a replica amount from, so the
  // call throws.
  Upgrades.UpgradeCosts.Set(Common, {});
  EXPECT_THROW(offer(nullptr), platform::Exception);
}

TEST_F(Shop, AStartingRelicIsPreferredUntilItsLastReplica) {
  const Guid id = AddRelic(Hero).Id;
  RelicInitialPoolConfig pool;
  RelicsInitialPoolTargetConfig& target = pool.TargetConfigs.emplace_back();
  target.RelicId = id;
  // Evaluated anew on each call, so it sees the changes made to the player and to the target in
  // between.
  const auto isPreferred = [&] { return !pool.GetIncompleteTargets(Player, Get<GameMetadataController>()).empty(); };
  EXPECT_TRUE(isPreferred());  // it needs no replicas, but isn't owned

  target.LevelIndexTarget = 1;
  target.ProgressTowardsNextLevel = 0.25f;  // a quarter of 20 replicas
  // At level 1, 4 replicas fall short of the 5 required; the next call reaches exactly 5, which is
  // enough.
  Own(id, 1, 4);
  EXPECT_TRUE(isPreferred());
  Own(id, 1, 5);
  EXPECT_FALSE(isPreferred());
}

TEST_F(Shop, ARelicsParameterNeedsAValueForEveryLevel) {
  RelicEntityMetadata& relic = AddRelic(Hero);
  const auto gain = Make<IntRelicParameter>();
  gain->Id = "gain";
  gain->Options = {1, 2, 3};
  relic.RelicParameters = {gain};
  EXPECT_EQ(FirstFailureOf(relic, Services),
            "relic param with Id: gain has 3 level definitions, while rarity requires  4");
  // The relic holds the same parameter object, so the added fourth value reaches it without
  // assigning the list again.
  gain->Options.push_back(4);
  EXPECT_EQ(FirstFailureOf(relic, Services), "");
}

TEST_F(Shop, RefusesWhatCannotBeSold) {
  const auto gems = Make<PlayerMetaCurrencyRewardLogic>();
  gems->RewardData.ValueProvider = Constant(5);
  EXPECT_EQ(FailureOf(PremiumShopHardCurrencyBundleMetadata(),
                      [&](auto& bundle) { bundle.Price = 1, bundle.RewardsContainer = gems; }),
            "reward type cannot be Gems");
  // The requirements must rise strictly, so two equal values are already refused.
  EXPECT_THAT(FailureOf(PremiumShop, [](auto& shop) { shop.XpToLevelUp = {100, 100}; }),
              HasSubstr("index 0 (100) should not be bigger then xp requirement at index 1 (100)"));

  const auto& offers = PremiumShop.SpecialOffersConfig;
  EXPECT_THAT(FailureOf(offers, [](auto& copy) { copy.SpecialOffers.assign(2, copy.DefaultSpecialOffer); }),
              HasSubstr("shows multiple times"));
  EXPECT_THAT(FailureOf(offers, [](auto& copy) { copy.SpecialOffers = {Guid::New()}; }), HasSubstr("is not Premium"));

  EXPECT_THAT(FailureOf(*RelicShop, [](auto& shop) { shop.Chests[0].ChestId = {}; }),
              HasSubstr("ChestMetadata is null"));
  EXPECT_THAT(FailureOf(*RelicShop, [](auto& shop) { shop.HeroTypeChances.pop_back(); }), HasSubstr("for hero type"));
  EXPECT_THAT(FailureOf(*RelicShop, [](auto& shop) { shop.DirectPurchaseConfig.PriceMultiplier.Set(Epic, {}); }),
              HasSubstr("PriceMultiplierByLevelIndex Epic list"));
  const Guid otherRelic = AddRelic(Hero).Id;
  EXPECT_THAT(FailureOf(*RelicShop, [&](auto& shop) { shop.RelicChestFtueConfig.FreeUpgradeItemId = otherRelic; }),
              HasSubstr("does not contain FreeUpgradeItemId"));

  // A copy, so that removing the limit per run here does not alter the bench's content.
  TokenRvConfig adverts = Content.GameConfig->InGameRvConfig->RerollTokenRvConfig;
  adverts.MaxRvsInARun.reset();
  // No limit per run counts as unlimited, so a limit of 5 a day is below it and is refused. With
  // neither limit set the config is valid.
  EXPECT_THAT(FailureOf(adverts, [](auto& copy) { copy.MaxRvsInADay = 5; }), HasSubstr("MaxRvsInADay >= MaxRvsInARun"));
  EXPECT_EQ(FailureOf(adverts, [](auto& copy) { copy.MaxRvsInADay.reset(); }), "");
}

// A chest with one fixed relic, and one option for each rarity. The option gives as many replicas as the rarity's
// number plus 1. For each rarity, the first relic of the pool is picked.
struct Chest : Shop, IRelicService {
  Chest() {
    ChestRewardConfig& config = Metadata.RewardConfigs.emplace_back();
    const auto fixed = Make<ConstantRelicChestDataOptionEntry>();
    fixed->RelicId = A;
    fixed->Amount = 9;
    config.GuaranteedRelicRewards = {fixed};
    for (const auto& [rarity, name] : platform::NamedValues<RarityType>()) {
      const auto option = Make<RelicChestDataOptionEntry>();
      option->Rarity = rarity;
      option->ChanceForNewItem = 0.5f;
      // Minimum and maximum are equal, so the amount is fixed, but a draw is still used for it.
      option->MinReplicaAmount = option->MaxReplicaAmount = static_cast<std::int32_t>(rarity) + 1;
      config.RandomRelicRewards.push_back(Make<WeightedChance<Ref<const RelicChestDataOptionEntry>>>(1, option));
    }
    Metadata.GuaranteedRarities = {Epic, Legendary};
    // The chest has a single reward config, and a player of level 7 still gets rewards from it.
    Player.PremiumShopData.XpData.Level = 7;
  }

  Guid TryPickRelic(const engine::Player&, const RelicPool& pool, RarityType, bool isNewItem,
                    const platform::OrderedSet<HeroType>&, bool) override {
    // Records whether a new relic was asked for, so a test can check how the draw compares with
    // the chance of 0.5.
    AskedForNew.push_back(isNewItem);
    // An empty id tells the chest that nothing suitable was found.
    return pool.IsEmpty() ? Guid() : *pool.begin();
  }

  std::vector<std::pair<Guid, std::int64_t>> Open(std::int32_t amount, const RelicPool& initialPool,
                                                  const RelicPool& relicPool, ScriptedRandom draws) {
    // One entry fixes the amount, but choosing it still takes the first draw of the script.
    Metadata.RewardConfigs[0].RelicAmountGenerator = {Make<WeightedChance<std::int32_t>>(1, amount)};
    std::vector<std::pair<Guid, std::int64_t>> relics;
    for (const auto& reward : Metadata.GenerateRewards({draws, *this, Debug, Player, {}}, initialPool, relicPool)) {
      relics.emplace_back(reward->ExtendedData.TypeId, reward->Amount());
    }
    EXPECT_THAT(draws.Draws, testing::IsEmpty());
    return relics;
  }

  const Guid A = AddRelic(Hero).Id, B = Guid::New(), C = Guid::New(), D = Guid::New();
  RelicChestMetadata Metadata;
  std::vector<bool> AskedForNew;
};

TEST_F(Chest, GivesWhatItGuaranteesFirstPrefersStartingRelicsAndRepeatsNone) {
  // The draws are the amount, newness and replicas for each of the two rarities, and then the option, newness and
  // replicas of the random relic.
  EXPECT_THAT(Open(4, {A, C}, {A, B, C, D}, {0, 0.1f, 0, 0.9f, 0, 0.3f, 0.1f, 0}),
              ElementsAre(Pair(A, 9), Pair(C, 3), Pair(B, 4), Pair(D, 2)));
  EXPECT_THAT(AskedForNew, ElementsAre(true, false, true));
}

TEST_F(Chest, OnlyFixedRelicsGoBeyondTheAmount) {
  // An amount of 2 leaves room for one relic beside the fixed one, so Epic is served and Legendary
  // is dropped. With an amount of 0 the fixed relic is still given.
  EXPECT_THAT(Open(2, {}, {B, C}, {0, 0, 0}), ElementsAre(Pair(A, 9), Pair(B, 3)));
  EXPECT_THAT(Open(0, {}, {B, C}, {0}), ElementsAre(Pair(A, 9)));
}

TEST_F(Chest, AnOptionThatFindsNothingIsLost) {
  // A is already given, which leaves the pool empty. The draws are the amount and the newness;
  // none is taken for replicas, and no other option is tried in its place.
  EXPECT_THAT(Open(2, {}, {A}, {0, 0}), ElementsAre(Pair(A, 9)));
  EXPECT_THAT(Debug.Messages, ElementsAre("Exception: Unable to find item for chest"));
}

TEST_F(Chest, NeedsEveryLevelOfTheShopAndEveryRarityThatItGuarantees) {
  // One requirement means two levels, so the chest needs two reward configs and has only one.
  PremiumShop.XpToLevelUp = {10};
  EXPECT_THAT(FirstFailureOf(Metadata, Services), HasSubstr("xp requirements + 1 (1)"));
  Metadata.RewardConfigs.push_back(Metadata.RewardConfigs[0]);
  EXPECT_EQ(FirstFailureOf(Metadata, Services), "");
  // Options were added in the order of the rarities, so this takes Legendary away from the second
  // config, while the first keeps its own.
  Metadata.RewardConfigs[1].RandomRelicRewards.pop_back();
  EXPECT_EQ(FirstFailureOf(Metadata, Services), "Config at index 1 does not contain guaranteed rarity Legendary");
}

}  // namespace

}  // namespace engine
