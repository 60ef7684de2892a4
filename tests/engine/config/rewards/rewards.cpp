/*
 * Checks how nested player rewards resolve into concrete ones and how faulty setups are reported.
 * Small builders assemble reward trees, and the fixture registers a scripted random source, so a
 * test that fixes the draws can predict the outcome. Resolve loads the draws, collects type and
 * amount pairs in the order they come out, and fails if a draw is left over. Validation cases go
 * through FirstFailureOf instead, with the faulty reward buried inside two containers.
 */
#include "engine/config/rewards/atomic_rewards.h"
#include "engine/config/rewards/reward_containers.h"
#include "engine/model/primitives/constant_providers.h"
#include "tests/support/game_bench.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/scripted_random.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;
using testing::HasSubstr;
using Reward = Ref<const IPlayerReward>;
using Amounts = std::vector<std::pair<RewardType, std::int64_t>>;
using enum RewardType;

Reward Gems(Ref<const IValueProvider<std::int32_t>> amount) {
  const auto reward = Make<PlayerMetaCurrencyRewardLogic>();
  reward->RewardData.ValueProvider = amount;
  return reward;
}

Reward Booster(double minutes) {
  const auto reward = Make<ProgressionBoosterRewardLogic>();
  reward->RewardData.BoosterDuration = platform::TimeSpan::FromMinutes(minutes);
  return reward;
}

Reward EachOf(std::vector<Reward> rewards) {
  const auto reward = Make<AndPlayerRewardContainerLogic>();
  reward->RewardsData.Rewards = std::move(rewards);
  return reward;
}

Reward SomeOf(std::int32_t amount, const std::vector<Reward>& options) {
  const auto reward = Make<WeightedPlayerRewardContainerLogic>();
  // The amount table has a single entry, yet choosing from it still uses up a draw, so a script
  // for this container starts with one for the amount.
  reward->RewardsData.AmountWeightChances = {Make<WeightedChance<std::int32_t>>(1, amount)};
  for (const Reward& option : options) {
    reward->RewardsData.RewardsWeightChances.push_back(Make<WeightedChance<Reward>>(1, option));
  }
  return reward;
}

Reward Batched(std::int32_t total, std::int32_t batch) {
  const auto reward = Make<BatchedPlayerRewardContainerLogic>();
  // The scripts depend on this order: a low currency draw such as 0.1 picks HardCurrency and a
  // high one such as 0.9 picks SoftCurrency.
  reward->ContainerData.RewardOptions = {MetaGameResourceType::HardCurrency, MetaGameResourceType::SoftCurrency};
  reward->ContainerData.TotalAmount = Constant(total);
  reward->ContainerData.BatchSize = Constant(batch);
  return reward;
}

struct Rewards : testing::Test, GameBench {
  // Members are constructed before the constructor's body runs, so Script already exists here
  // although it is declared at the end.
  Rewards() { Services.Container().RegisterInstance<IRandomProvider>(Script); }

  Amounts Resolve(const Reward& reward, std::deque<float> draws) {
    Script.Draws = std::move(draws);
    Amounts amounts;
    for (const auto& concrete : reward->CreateConcreteRewards(Context())) {
      amounts.emplace_back(concrete->Type(), concrete->Amount());
    }
    EXPECT_THAT(Script.Draws, testing::IsEmpty());
    return amounts;
  }

  ScriptedRandom Script{};
};

// Only whole batches are dealt: 25 in batches of 10 gives 20, and the other 5 are dropped. The two
// coin pieces merge into 10 + 4 = 14, listed first because coins were drawn first.
TEST_F(Rewards, ASplitDealsOutWholeBatchesAndNamesCurrenciesAsTheyFirstGotAny) {
  // Piece, then currency: 10 coins, 6 gems, and the 4 that are left in coins.
  EXPECT_EQ(Resolve(Batched(25, 10), {1, 0.9f, 0.55f, 0.1f, 1, 0.9f}),
            (Amounts{{SoftCurrency, 14}, {HardCurrency, 6}}));
  // A total below one batch yields nothing and takes no draw.
  EXPECT_EQ(Resolve(Batched(9, 10), {}), Amounts{});
  for (const std::int32_t batch : {0, -5}) {
    EXPECT_THROW(Batched(25, batch)->CreateConcreteRewards(Context()), platform::Exception);
  }
}

TEST_F(Rewards, AChoiceResolvesEachOptionBeforeItDrawsTheNextAndMayRepeatOne) {
  const Reward tree =
      EachOf({Booster(15), SomeOf(3, {Gems(Constant(7)), Batched(1, 1), Make<RemoveRewardAdsLogic>()})});
  // The draws are the amount (3), a pick of gems, a pick of the batch, that batch's piece and
  // currency, then gems again.
  EXPECT_EQ(Resolve(tree, {0, 0.1f, 0.5f, 0, 0.9f, 0.1f}),
            (Amounts{{InGameResourceGainBooster, 1}, {HardCurrency, 7}, {SoftCurrency, 1}, {HardCurrency, 7}}));
  // Lists what the tree could give, drawing nothing, so the advert removal shows up although it
  // was not picked above.
  EXPECT_THAT(tree->GetAllRewardTypes(), testing::ElementsAre(InGameResourceGainBooster, HardCurrency, HardCurrency,
                                                              SoftCurrency, RemoveRewardAds));
}

TEST_F(Rewards, CurrencyIsComputedAsInASpinEvenWithoutARun) {
  struct OneInASpin final : IValueProvider<std::int32_t> {
    std::int32_t Get(const IGameContext& context) const override { return context.AsSpinContext() ? 1 : 0; }
    void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  };
  // The provider answers 1 only if it is handed a spin context, which has to work with no game
  // present.
  Game = nullptr;
  EXPECT_EQ(Resolve(Gems(Make<OneInASpin>()), {}), (Amounts{{HardCurrency, 1}}));
}

TEST_F(Rewards, FaultsAreFoundAtAnyDepth) {
  const auto unknownChest = Make<RelicChestRewardLogic>();
  unknownChest->RewardData.ValueProvider = Constant(1);
  const auto unknownRelic = Make<RelicInstanceRewardLogic>();
  unknownRelic->Data.TypeId = platform::Guid::New();
  unknownRelic->Amount = 1;

  // An amount of 2 with one option is refused just like an amount of 0, while the last check
  // accepts 2 with two options and also an empty EachOf.
  const std::pair<Reward, std::string> cases[] = {
      {Gems(nullptr), "Null value provider"},
      {Booster(7.5), "multiple of 15"},
      {Booster(0), "bigger then 0"},
      {unknownChest, "is not found"},
      {unknownRelic, "can't find equipment"},
      {SomeOf(0, {Booster(15)}), "chance.Result > 0"},
      {SomeOf(2, {Booster(15)}), "chance.Result > 0"},
      {Make<BatchedPlayerRewardContainerLogic>(), "RewardOptions is null or empty"},
      {nullptr, "Integrity failed on null"},
  };
  for (const auto& [reward, failure] : cases) {
    EXPECT_THAT(FirstFailureOf(*EachOf({SomeOf(1, {reward})}), Services), HasSubstr(failure));
  }
  EXPECT_EQ(FirstFailureOf(*EachOf({EachOf({}), SomeOf(2, {Booster(90), Batched(5, 1)})}), Services), "");
}

}  // namespace

}  // namespace engine
