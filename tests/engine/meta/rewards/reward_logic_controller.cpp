/*
 * Checks how each kind of reward changes the player, the run or the log. A test builds rewards
 * with or without attached data and hands them to the controller as one list, which is worked
 * through in order. A reward that can't be given is logged and does not stop those after it. The
 * results are read from the player's resources and data, the run's input queue and the messages.
 */
#include "engine/meta/rewards/reward_logic_controller.h"

#include "engine/config/rewards/reward_booster.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/contracts/entity_picks.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/input_states.h"
#include "tests/support/game_bench.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Make;
using platform::TimeSpan;
using testing::ElementsAre;
using testing::HasSubstr;
using enum RewardType;

// Keeps the size of each announced batch, so that a test can check the number of announcements as
// well as of rewards.
struct Listener final : Receives<NewRewardWasAddedSignal> {
  void OnSignalReceived(const NewRewardWasAddedSignal& signal) override { Sizes.push_back(signal.Rewards.size()); }

  std::vector<std::size_t> Sizes;
};

struct GivingRewards : testing::Test, GameBench {
  static platform::Ref<IConcreteRewardData> Reward(RewardType type, std::int64_t amount) {
    return Make<RewardDTO>(type, amount);
  }
  template <class T>
  static platform::Ref<IConcreteRewardData> Reward(RewardType type, std::int64_t amount, T data) {
    return Make<ExtendedRewardDTO<T>>(type, amount, data);
  }

  void Give(const ConcreteRewards& rewards, bool shouldMultiply = false) {
    Get<IRewardLogicController>().GiveRewardsToPlayer(Context(), rewards, shouldMultiply);
  }

  std::int64_t Coins() { return Player.Resources.GetValueByType(MetaGameResourceType::SoftCurrency); }
};

TEST_F(GivingRewards, TheRunMultipliesListedKindsWhereTheCallerAllowsIt) {
  Configure(&GameConfigMetadata::InGameBoosterConfig).RewardToMultiply = {SoftCurrency};
  Game->GameSessionData.RewardsMultiplier = 2;
  const ConcreteRewards rewards = {Reward(SoftCurrency, 100), Reward(HardCurrency, 5)};
  Give(rewards, true);
  // Multiplying writes the new amount into the reward object itself, so the caller's list shows
  // 200 too.
  EXPECT_EQ(rewards[0]->Amount(), 200);
  EXPECT_EQ(Player.Resources.GetValueByType(MetaGameResourceType::HardCurrency), 5);

  Give({Reward(SoftCurrency, 10)}, false);
  // Without a run there is no multiplier to apply, even where the caller allows it: 200 + 10 + 1 =
  // 211.
  Game = nullptr;
  Give({Reward(SoftCurrency, 1)}, true);
  EXPECT_EQ(Coins(), 211);
}

TEST_F(GivingRewards, ADebtIsTakenWholeOrNotAtAll) {
  // 80 - 50 = 30. The second debt would leave -20, so it is skipped entirely and not cut down to
  // the 30 that remain.
  Give({Reward(SoftCurrency, 80), Reward(SoftCurrency, -50), Reward(SoftCurrency, -50)});
  EXPECT_EQ(Coins(), 30);
}

TEST_F(GivingRewards, AmountsAddUpToTheirLimits) {
  Configure(&GameConfigMetadata::PiggyBankConfig).SavingLimit = 1000;
  Player.PremiumShopData.PiggyBank.PiggyBankInstance = {950};
  Player.SeasonPass.emplace();
  const Guid id = Guid::New();
  // The low 32 bits of this value are all zero, so an amount cut to 32 bits would add nothing, and
  // the relic and chest sums below would stay at 3.
  constexpr std::int64_t huge = std::int64_t{1} << 32;
  for (const std::int64_t amount : {std::int64_t{3}, huge}) {
    Give({Reward(RewardType::Relic, amount, RelicInstanceRewardData{id}), Reward(RelicChest, amount, id),
          Reward(PiggyBankCurrency, amount), Reward(SeasonPassCurrency, amount)});
  }
  EXPECT_EQ(Player.RelicData.Relics.At(id).TypeId, id);
  EXPECT_EQ(Player.RelicData.Relics.At(id).ReplicasAmount, huge + 3);
  EXPECT_EQ(Player.PremiumShopData.GetAmountOfChest(id), huge + 3);
  // 950 + 3 = 953 still fits; the huge amount then fills the bank exactly to its limit.
  EXPECT_EQ(Player.PremiumShopData.PiggyBank.PiggyBankInstance->CurrentAmount, 1000);
  EXPECT_EQ(Player.SeasonPass->SeasonPassCurrencyAmount, std::numeric_limits<std::int32_t>::max());
}

TEST_F(GivingRewards, ABoosterBeginsWhereTheRunningOneEnds) {
  const auto endAfter = [&](double minutes) {
    Clock.Now += TimeSpan::FromMinutes(minutes);
    Give({Reward(InGameResourceGainBooster, 1, TimeSpan::FromMinutes(30))});
    // The result is the minutes left. After 10 minutes 20 remain and 30 are added, which makes 50;
    // after 500 more the old booster is over, so the new one counts from now.
    return (*Player.BoostersData.HasInGameRewardBoosterUntil - Clock.Now).TotalMinutes();
  };
  EXPECT_EQ(endAfter(0), 30);
  EXPECT_EQ(endAfter(10), 50);
  EXPECT_EQ(endAfter(500), 30);
}

TEST_F(GivingRewards, APickWaitsBehindWhatTheRunAlreadyAsks) {
  struct EmptyPickers final : IEntityPickInputStateFactory {
    platform::Ref<EntityPickInputState> Create(const IGameContext&,
                                               platform::Ref<const EntityPickEventMetadata>) const override {
      return Make<EntityPickInputState>();
    }
  };
  Services.Container().Register<IEntityPickInputStateFactory, EmptyPickers>();
  const auto current = Make<EntityPickInputState>();
  Game->InputQueue.AddNewInputState(current, true);
  const auto pick = Reward(EntityPick, 1, platform::Ref<const EntityPickEventMetadata>());
  Give({pick});
  // The state queued earlier stays in front, and the one made for the reward comes second.
  EXPECT_THAT(Queued<EntityPickInputState>(), ElementsAre(current.Get(), testing::_));

  Game = nullptr;
  Give({pick});
  EXPECT_THAT(Debug.Messages, ElementsAre(HasSubstr("outside of a run")));
}

TEST_F(GivingRewards, WhatCannotBeGivenIsLoggedAndTheRestIsGivenAndAnnounced) {
  AppendReceivers<Listener>(Services.Container());
  Services.Container().Register<Listener>();
  // Nine rewards give seven messages, in the order of the list; only the first RemoveRewardAds and
  // the coins get through. The announced size is still 9, failures included, and the empty list
  // below is announced as well, with size 0.
  Give({Reward(RelicChest, 1), Reward(RewardType::Relic, 1), Reward(InGameResourceGainBooster, 1),
        Reward(SeasonPassCurrency, 1), Reward(PiggyBankCurrency, 1), Reward(RemoveRewardAds, 1),
        Reward(RemoveRewardAds, 1), Reward(RewardType{3}, 1), Reward(SoftCurrency, 7)});
  Give({});

  EXPECT_THAT(Debug.Messages, ElementsAre(HasSubstr("chest reward"), HasSubstr("type RewardDTO, while"),
                                          HasSubstr("ProgressionBooster"), HasSubstr("season pass is locked"),
                                          HasSubstr("piggy bank is inactive"), HasSubstr("already has it"),
                                          "Error: type: 3 doesn't have a reward logic"));
  EXPECT_EQ(Coins(), 7);
  EXPECT_TRUE(Player.PremiumShopData.DidRemoveRewardAds);
  EXPECT_FALSE(Player.PremiumShopData.DidRemoveInterstitialAds);
  EXPECT_THAT(Get<Listener>().Sizes, ElementsAre(9, 0));
}

}  // namespace

}  // namespace engine
