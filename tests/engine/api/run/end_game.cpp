/*
 * Plays the end of a run through the API: reviving for gems, by advert or with a bought bundle,
 * and ending the game for good. The fixture starts a run with no stage spins left and leaves it
 * waiting in a game-over state that carries a revive offer. The tests change that offer or replace
 * the state, send a request, and read the outcome from the response, the player's data and the
 * input state that is awaited next.
 */
#include "engine/model/run/entity_pick.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

using enum ResponseResultType;

struct GameOver : testing::Test, ApiBench {
  GameOver() {
    StartRun();
    Game().StageData.RemainingStageSpins = 0;
    Offer = &WaitFor<GameOverInputState>().ReviveData.emplace();
    Offer->GemPrice = 30;
    Offer->ReviveRewardData.AmountOfSpins = 5;
    Offer->ReviveRewardDataFromAd.AmountOfSpins = 2;
  }

  // Points into the ReviveData of the state made by the constructor, so it describes that state
  // alone and not one that a later WaitFor puts in its place.
  ReviveData* Offer;
};

TEST_F(GameOver, GemsBuySpinsAndAPicker) {
  Offer->ReviveRewardData.GuaranteedRarityType = RarityType::Rare;
  Offer->ReviveRewardData.ResourcesToAdd.Set(MetaGameResourceType::SoftCurrency, 7);
  // One gem short of the price of 30; the single gem added after the refusal reaches it exactly,
  // and paying leaves 0.
  Player().Resources.TryToAdd(MetaGameResourceType::HardCurrency, 29);
  ExpectRefused(NotEnoughCurrency, [&] { return Api.Revive({}); });

  Player().Resources.TryToAdd(MetaGameResourceType::HardCurrency, 1);
  EXPECT_EQ((*this)(Api.Revive({}))->Game->StageData.RemainingStageSpins, 5);
  EXPECT_EQ(Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency), 0);
  EXPECT_EQ(Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency), 7);
  EXPECT_EQ(Game().Parameters.ReviveCount, 1);
  // The guaranteed rarity turns into a picker that is awaited after the revive, with one Rare
  // entry for each of its three options.
  EXPECT_EQ(Awaited<EntityPickInputState>()->PickMetadata->ForceRarities, std::vector(3, RarityType::Rare));
}

TEST_F(GameOver, AnAdvertOrABundleRevivesOnlyWhereItIsOffered) {
  ExpectRefused(Fail, [&] { return Api.Revive({.IsAdRevive = true}); });
  ExpectRefused(Fail, [&] { return Api.ClientTrustReviveFromOffer({}); });
  // Until this flag is set the advert is refused, although the offer already holds an advert
  // reward. That reward is worth 2 spins, not the 5 that gems buy.
  Awaited<GameOverInputState>()->ReviveData->IsAdReviveAvailable = true;
  EXPECT_EQ((*this)(Api.Revive({.IsAdRevive = true}))->Game->StageData.RemainingStageSpins, 2);

  // The new state is given no ReviveData, so there is nothing to buy with gems, while a bundle
  // that brings its own 9 spins still revives.
  WaitFor<GameOverInputState>();
  ExpectRefused(Fail, [&] { return Api.Revive({}); });
  ReviveRewardData bought;
  bought.AmountOfSpins = 9;
  EXPECT_EQ((*this)(Api.ClientTrustReviveFromOffer({bought}))->Game->StageData.RemainingStageSpins, 9);
  EXPECT_TRUE(Awaited<PreSpinInputState>());
}

TEST_F(GameOver, EndingSettlesTheRunOnceAndDeletesIt) {
  WaitFor<PreSpinInputState>();
  Game().GameSessionData.SeasonPassCurrencyAwarded = 4;
  Game().GameSessionData.PiggyBankCurrencyAwarded = 6;
  PlayerPiggyBankData& piggy = Player().PremiumShopData.PiggyBank;
  piggy = {PiggyBankInstance(), Clock.Now.AddDays(1)};
  // Read before the run ends, because the check is for a rise of exactly one.
  const std::uint32_t played = Player().Progress.StatisticsTracker.GamesPlayed;

  const auto end = (*this)(Api.EndGame({}));
  EXPECT_EQ(end->WorldCompletedRewards.at(0)->Amount(), 4);
  EXPECT_EQ(piggy.PiggyBankInstance->CurrentAmount, 6);
  EXPECT_EQ(Player().Progress.StatisticsTracker.GamesPlayed, played + 1);
  EXPECT_FALSE(end->Game || end->InputState || Player().LastActiveGameId);
  EXPECT_TRUE(Get<IGameDataAccess>().GetAllGames().empty());
  // The first call deleted the run, so a second finds none to settle and cannot pay the rewards
  // again.
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.EndGame({}); }),
              testing::ElementsAre("Error: called end game with no active game"));
}

}  // namespace

}  // namespace engine
