#include "engine/config/progress/season_pass.h"
#include "client/contracts/screens/quests.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/season_pass/season_models.h"
#include "client/state/quests/season_pass_context.h"
#include "client/ui/scenes/scenes_controller.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using namespace platform;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// The season is High Water, whose milestones need 0, 10, 16 and 20 medals.
Save& WithMedals(Save&& save, std::int32_t medals) {
  save.AtLevel(5).Player().SeasonPass->SeasonPassCurrencyAmount = medals;
  save.LogIn();
  return save;
}

const engine::SeasonPassMetadata& SeasonOf(Save& save) {
  const Guid id = save.Player().SeasonPass->Id;
  return **std::ranges::find_if(save.Content.SeasonPasses, [&id](const auto& season) { return season->Id == id; });
}

class SeasonPlayer : public GamePlayer {
 public:
  using GamePlayer::GamePlayer;

  const SeasonPassContext& Context() const { return Get<SeasonPassContext>(); }
  const engine::SeasonPassDTO& Season() const { return *Context().SeasonPassDTOWithoutMilestones().Value(); }
  std::int32_t Waiting() const { return Context().ClaimableCount().Value(); }
  std::int64_t Gems() const { return Get<PlayerDataController>().HardCurrency().Visual().Value(); }
  std::int64_t Coins() const { return Get<PlayerDataController>().SoftCurrency().Visual().Value(); }

  void OpenTheTab() {
    OpenTab("seasonTab");
    Until("Next season in");
    Wait(0.5f);
  }
  void ClaimOne() {
    Tap("claimButton");
    Until("Rewards");
    Until([&] { return CanTap("returnBackButton"); }, "the rewards have flown");
    Wait(1);
  }
};

TEST(SeasonModels, TheWayIsFilledUpToTheMedalsAndTheVaultPaysWholeSteps) {
  SeasonPlayer player(WithMedals(Save(), 0));
  const auto& content = player.Get<VarnholdResourceProvider>();
  engine::SeasonPassDTO season = player.Season();
  const auto fills = [&](std::int32_t current, std::int64_t medals) {
    season.CurrentMilestoneIndex = current;
    season.CurrentSeasonPassCurrencyAmount = medals;
    std::vector<float> fills;
    for (const int index : {0, 1, 2, 3, 7}) {
      const auto row = SeasonPassMilestoneRowModel::Create(content, season, season.Milestones[index], index, -1);
      fills.push_back(row.IsHighlighted ? row.FillPercentage : -1);
    }
    return fills;
  };
  EXPECT_THAT(fills(0, 0), ElementsAre(-1, -1, -1, -1, -1));
  EXPECT_THAT(fills(1, 2), ElementsAre(0.2f, -1, -1, -1, -1)) << "the first has no target of its own";
  EXPECT_THAT(fills(3, 8), ElementsAre(1, 1, 0.5f, -1, -1));
  season.IsInVault = true;
  EXPECT_THAT(fills(7, 30), ElementsAre(1, 1, 1, 1, 1));

  // The vault pays 5 gems for 50 medals, and 150 gems at most.
  for (const auto& [medals, gems] : {std::pair{49, 0}, {149, 10}, {100000, 150}}) {
    season.CurrentSeasonPassCurrencyAmount = medals;
    EXPECT_EQ(SeasonPassVaultModel::Create(content, season, false).GemsReward, gems);
  }
}

TEST(SeasonPass, IsPlayedClaimedAndBought) {
  SeasonPlayer player(WithMedals(std::move(Save().AfterStages(1)), 9).WithTheStagePaid());
  EXPECT_EQ(player.Waiting(), 1);
  player.Play(1);  // the second stage is worth 2 medals
  EXPECT_EQ(player.Waiting(), 2);
  player.Wait(2);  // its florins are still flying when the next spin can be made

  const std::int64_t coins = player.Coins(), gems = player.Gems();
  player.OpenTab("seasonTab");
  player.Until("High Water");
  player.Until("1 / 16");
  EXPECT_TRUE(player.Sees("27d 23h"));
  player.ClaimOne();
  player.ClaimOne();
  EXPECT_EQ(player.Coins(), coins + 50 + 100);
  EXPECT_FALSE(player.CanTap("claimButton"));
  const auto claims = EventsSent(player, "claim_season_pass");
  EXPECT_THAT(claims, testing::Contains(AllOf(HasSubstr("ClaimLevel=1"), HasSubstr("SoftCurrency"), HasSubstr("100"))));

  player.Tap("premiumPassButton");
  player.Until("Yours at once");
  player.Tap("$7.99");
  player.Tap("Cancel");
  EXPECT_FALSE(player.Season().DidPay);
  player.Tap("$7.99");
  player.Tap("Buy");
  player.UntilClosed("SeasonPassPremiumOffer");
  player.Until("The Premium Pass is yours");
  EXPECT_THAT(EventsSent(player, "offers_exposure"), ElementsAre(HasSubstr("SeasonPass")));
  EXPECT_EQ(player.Waiting(), 2);
  player.ClaimOne();
  player.ClaimOne();
  EXPECT_EQ(player.Gems(), gems + 50);
  EXPECT_EQ(player.Waiting(), 0);
}

TEST(SeasonPass, TheNextRewardIsClaimedWhileTheLastOneFlies) {
  SeasonPlayer player(WithMedals(Save(), 10));
  player.OpenTheTab();
  player.Tap("claimButton");
  player.Until([&] { return !player.Sees("Rewards"); }, "the second milestone's reward flies");
  constexpr Vector2 firstClaim{340, 1310};
  for (int tap = 0; tap < 2; ++tap) player.Tap(firstClaim);
  player.Until("Rewards");
  player.Wait(3);
  EXPECT_EQ(player.Waiting(), 0);
}

TEST(SeasonPass, CountsWhichCopyOfARelicItBrings) {
  Save save;
  const auto weathervane = *Guid::Parse("4d619433-b410-5690-8876-7072e3765924");  // the fourth reward
  save.Player().RelicData.Relics.Set(weathervane, {.TypeId = weathervane, .ReplicasAmount = 1});
  SeasonPlayer player(WithMedals(std::move(save), 50));
  player.OpenTheTab();
  player.Until("2/3");
}

TEST(SeasonPass, IsReachedFromTheLobbyWhileARewardWaits) {
  SeasonPlayer player(WithMedals(Save(), 9));
  Finish(player, player.Get<ScenesController>().Show(SceneConsts::Lobby));
  player.Tap("seasonButton");
  player.ClaimOne();
  player.Tap("returnBackButton");
  player.UntilClosed("DailyQuestsAndSeasonPass");
  player.Wait(1);
  EXPECT_FALSE(player.CanTap("seasonButton"));
}

TEST(SeasonPass, RewardsAreNewUntilThePageHasBeenLeft) {
  SeasonPlayer player(WithMedals(std::move(Save().OwningEveryRelic()), 40));
  player.OpenTheTab();
  EXPECT_TRUE(player.Sees("New"));
  player.Tap("questsPage");
  player.Until("Quest Bonus");
  EXPECT_FALSE(player.CanTap("claimButton"));
  player.Tap("seasonPage");
  player.Until("Claim");
  EXPECT_FALSE(player.Sees("New"));
  EXPECT_FALSE(player.Sees("Quest Bonus"));
  player.Tap("returnBackButton");
  player.UntilClosed("DailyQuestsAndSeasonPass");
}

TEST(SeasonPass, ABoosterIsExplainedOnceItHasBeenClaimed) {
  Save save;
  auto& pass = *WithMedals(std::move(save), 0).Player().SeasonPass;
  pass.Id = save.Get<engine::GameMetadataController>().SeasonPassConfig().SeasonPasses[1];
  pass.MilestonesCompletedAmount = 4;
  for (auto& milestone : std::span(pass.Milestones).first(3))
    milestone.FreeRewardState = engine::MilestoneRewardStateType::Claimed;
  pass.Milestones[3].FreeRewardState = engine::MilestoneRewardStateType::Claimable;
  SeasonPlayer player(save);
  player.OpenTheTab();
  player.Tap("claimButton");
  player.UntilOpen("BoosterPopup");
  EXPECT_TRUE(player.Get<BoosterClientData>().BoosterTimeLeft().Value());
  player.Tap("close");
  player.Until("Rewards");
}

TEST(SeasonPass, ThePassIsNotSoldOnTheLastDayNorOffline) {
  {
    SeasonPlayer player(WithMedals(Save(), 0));
    player.Skip(27.5 * 24);
    player.OpenTheTab();
    EXPECT_TRUE(player.Sees("not on sale"));
    EXPECT_FALSE(player.CanTap("premiumPassButton"));
  }
  robot::Options offline;
  offline.Launch.IsOffline = true;
  SeasonPlayer player(WithMedals(Save(), 0), offline);
  player.Tap("shopTab");
  player.Wait(1);
  for (int drags = 0; drags < 16 && !player.CanTap("showOfferButton"); ++drags) player.Drag({540, 600}, {540, 900}, 1);
  player.Tap("showOfferButton");
  player.Until("Offline");
  player.Wait(0.5f);
  EXPECT_FALSE(player.CanTap("purchaseButton"));
}

TEST(SeasonPass, AnOfferThatWasLeftOpenClosesWhenItsSeasonEnds) {
  SeasonPlayer player(WithMedals(Save(), 10));
  player.OpenTheTab();
  player.Tap("premiumPassButton");
  player.Until("Yours at once");
  player.Skip(29 * 24);
  player.UntilClosed("SeasonPassPremiumOffer");
}

TEST(SeasonPass, ItsEndPaysWhatWasLeftAndTheVaultOnce) {
  Save save;
  std::int32_t all = 0;
  for (const engine::MilestoneMetadata& milestone : SeasonOf(WithMedals(std::move(save), 0)).Milestones)
    all += milestone.CurrencyTargetToComplete;
  SeasonPlayer player(WithMedals(std::move(save), all + 120));
  player.OpenTheTab();
  EXPECT_TRUE(player.Sees("120 in the vault"));
  for (int drags = 0; drags < 30 && !player.Sees("up to 150"); ++drags) player.Drag({540, 700}, {540, 1300}, 0.2f);
  EXPECT_TRUE(player.Sees("up to 150")) << "gems from the vault";
  const std::int64_t gems = player.Gems();

  player.Skip(29 * 24);
  player.Restart();
  player.Until("We kept these safe");
  EXPECT_EQ(player.Gems(), gems + 10 + 15 + 15 + 20 + 10) << "four milestones and the vault";
  player.Tap("claimButton");
  player.UntilClosed("SeasonPassEndPopup");

  player.Restart();
  player.Play(1);
  EXPECT_EQ(player.Gems(), gems + 70);
  player.OpenTheTab();
  EXPECT_TRUE(player.Sees("Lantern Nights"));
}

TEST(SeasonPass, TheOpenPageTurnsToTheNextSeasonAndTheEndWaitsForTheRun) {
  Save save;
  auto& pass = *WithMedals(std::move(save), 36).Player().SeasonPass;
  pass.StartDateUtc = DateTime::Utc(2027, 1, 2, 10, 0).AddDays(-28).AddSeconds(12);
  for (auto& milestone : std::span(pass.Milestones).first(3))
    milestone.FreeRewardState = engine::MilestoneRewardStateType::Claimed;
  SeasonPlayer player(save);
  player.OpenTheTab();
  EXPECT_TRUE(player.Sees("10 / 20"));
  player.Until("Lantern Nights");
  player.Until("0 / 10");
  player.Until("27d 23h");
  player.ClaimOne();
  player.Tap("returnBackButton");
  player.BeGreeted();
  player.Until("You have left no prize behind.");
}

TEST(SeasonPass, BothItsPagesHaveSomethingToClaim) {
  Save save;
  auto& quests = *WithMedals(std::move(save.WithQuestsUnderWay()), 20).Player().QuestsData;
  for (const auto& quest : quests.GetAllActiveQuests()) {
    quest->CurrentProgress = quest->Target;
    quests.ChangeQuestStateToClaimAble(*quest, save.Clock, save.Debug);
  }
  SeasonPlayer player(save);
  player.Tap("close");
  player.UntilClosed("DailyQuests");
  player.Wait(1);
  player.OpenTheTab();
  player.Tap("questsPage");
  player.Tap("Claim all");
  player.Until("New quest in");
  player.Tap("seasonPage");
  player.ClaimOne();
  player.ClaimOne();
  EXPECT_EQ(player.Waiting(), 0);
}

TEST(SeasonPass, QuestsCanBeClaimedWhileAPaidStagesPageIsOpen) {
  Save save;
  auto& quests = *save.WithQuestsUnderWay().WithTheStagePaid().Player().QuestsData;
  const auto quest = quests.GetAllActiveQuests().at(0);
  quest->CurrentProgress = quest->Target;
  quests.ChangeQuestStateToClaimAble(*quest, save.Clock, save.Debug);
  for (const bool inTheTab : {true, false}) {
    SeasonPlayer player(save);
    player.Tap("close");
    player.UntilClosed("DailyQuests");
    player.Tap("spin");
    player.Until([&] { return player.CanTap("Sail on"); }, "the stage's page");
    if (inTheTab) {
      player.OpenTheTab();
      player.Tap("questsPage");
    } else {
      ShowQuestsWindow(player.Get<ScenesController>()).Forget();
    }
    player.Tap("Claim all");
    player.Until("New quest in");
    player.Until([&] { return !player.CanTap("Claim all"); }, "nothing is left to claim");
  }
}

TEST(SeasonPass, TheLobbysButtonsLeadToTheQuestsAndTheSeason) {
  SeasonPlayer player(WithMedals(Save(), 100));
  Finish(player, player.Get<ScenesController>().Show(SceneConsts::Lobby));
  player.Tap("dailiesButton");
  player.Until("Daily Quests");
  player.Tap("close");
  player.Tap("seasonPassButton");
  player.Until("High Water");
}

}  // namespace
}  // namespace client
