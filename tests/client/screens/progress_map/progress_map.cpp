#include <fmt/format.h>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/progress_map/map_window.h"
#include "client/screens/progress_map/retention_popup.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/quests/retention_milestones.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/model/requests/claim_requests.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using testing::ElementsAre;
using Milestone = PlayerProgressionMapMilestoneModel;

template <class Rows>
std::vector<std::string> Summarised(const Rows& rows) {
  std::vector<std::string> lines;
  for (const Milestone& row : rows) {
    const bool isFeature = row.Type == PlayerProgressionMapType::UnlockFeature;
    lines.push_back(fmt::format(
        "{} {}{}", row.NeededPlayerLevelIndex,
        isFeature ? platform::ToString(*row.RewardsAndUnlocks->UnlockedFeatures.begin()) : platform::ToString(row.Type),
        row.IsLocked ? "?" : ""));
  }
  return lines;
}

TEST(ProgressMap, ALevelListsWhatItBringsAndThenItsNumber) {
  using enum UnlockFeaturesType;
  const HeroAsset hero;
  PlayerLevelRewardsAndUnlocksModel level;
  level.HasNewHeroUnlocked = hero;
  for (const auto feature : {Tournament, RelicTab, Shop, Achievements, RetentionMilestones, SeasonPass})
    level.UnlockedFeatures.Add(feature);
  level.SymbolsUnlocked.resize(2);
  level.RelicsUnlocked.resize(1);
  EXPECT_THAT(Summarised(Milestone::OfLevel(2, true, level)),
              ElementsAre("2 Rewards?", "2 UnlockNewHero?", "2 SeasonPass?", "2 Shop?", "2 Tournament?",
                          "2 UnlockSymbols?", "2 UnlockRelics?", "2 PlayerLevel?"));
  EXPECT_THAT(Summarised(Milestone::OfLevel(2, false, {})), ElementsAre("2 PlayerLevel"));
  EXPECT_THAT(Summarised(Milestone::OfLevel(0, false, level)), ElementsAre("0 PlayerLevel"));
}

TEST(ProgressMap, NoRowOfAnotherLevelSurvivesALevelUp) {
  GamePlayer player{Save()};
  const auto& repository = player.Get<UnlockProgressionRepository>();
  auto& map = player.Get<PlayerProgressionMapContext>();
  engine::PlayerDTO answer;
  for (const std::int32_t level : {0, 1, 2, 3, 5, 8}) {
    answer.Progress.PlayerXpData.LevelIndex = level;
    map.OnNewPlayer(answer);
    EXPECT_EQ(Summarised(map.PlayerProgressionMapMilestoneModels()), Summarised(Milestone::Create(level, repository)));
  }
}

TEST(ProgressMap, OpensAtThePlayersLevelAndLeadsToTheLast) {
  GamePlayer player(Save().AtLevel(5));
  player.Tap("Levels");
  player.Until("You are here");
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("The Smuggler"));
  for (int drag = 0; drag < 14; ++drag) player.Drag({600, 1300}, {600, 300}, 0.1f);
  player.Wait(1);
  EXPECT_FALSE(player.Sees("You are here"));
  EXPECT_TRUE(player.Sees(std::to_string(player.Get<UnlockProgressionRepository>().MaxLevel())));

  player.Tap("exitButton");
  player.UntilClosed("PlayerProgressMapWindow");
  const platform::Hold level = player.Get<TopBarRequestsQueueController>().ShowPlayerLevelWithProgressBar(
      BeneathAllPages, {TopBarItemType::PlayerLevel}, SettingsIcon::Shown, /*isInTutorial=*/false);
  player.Tap("playerLevel");
  player.Until("You are here");
}

TEST(ProgressMap, ScrollsToARowNearThePlayers) {
  for (const auto& [line, child] : {std::pair{0, 3}, {2, 1}, {3, 6}, {10, 11}})
    EXPECT_EQ(PlayerProgressionMapWindow::GetFocussedChild(line, 3, 12), child) << line;
}

TEST(RetentionMilestones, ADayEndsAfterItsMidnight) {
  const auto first = platform::DateTime::Utc(2027, 1, 2);
  for (const auto& [seconds, day] : {std::pair{-5, 0}, {1, 1}, {86400, 1}, {86460, 2}})
    EXPECT_EQ(RetentionMilestoneRewardContext::GetDaysPlayed(first, first.AddSeconds(seconds)), day) << seconds;
}

TEST(RetentionMilestones, OneIsClaimableWhenItsDaysHavePassed) {
  using enum RetentionMilestoneRewardItemStateType;
  const auto statesOn = [](std::int32_t day, bool isFirstClaimed) {
    std::vector<RetentionMilestoneRewardItemStateType> states;
    for (const auto& item : RetentionMilestoneRewardItemModel::CreateAll(
             {{{}, false, {}, 6}, {{}, isFirstClaimed, {}, 0}, {{}, false, {}, 2}}, day))
      states.push_back(item.StateType);
    return states;
  };
  EXPECT_THAT(statesOn(1, false), ElementsAre(Claimable, NextToBeClaimable, Unclaimable));
  EXPECT_THAT(statesOn(2, true), ElementsAre(Claimed, NextToBeClaimable, Unclaimable));
  EXPECT_THAT(statesOn(7, true), ElementsAre(Claimed, Claimable, Claimable));
}

TEST(RetentionMilestones, OneSaysOnItsEveThatItComesTomorrow) {
  const auto isDueTomorrow = [](std::int32_t day) {
    return RetentionMilestoneRewardItemModel::CreateAll({{{}, false, {}, 2}}, day).front().IsDueTomorrow;
  };
  EXPECT_FALSE(isDueTomorrow(1));
  EXPECT_TRUE(isDueTomorrow(2));
  EXPECT_FALSE(isDueTomorrow(3));
}

TEST(RetentionMilestones, GreetOnceADayAndPayWhatIsDue) {
  GamePlayer player(Save().AtLevel(9).GreetedByMilestones());
  const auto florins = [&] { return player.Get<PlayerDataController>().SoftCurrency().Visual().Value(); };
  const std::int64_t before = florins();
  player.UntilOpen("RetentionMilestoneReward");
  player.Wait(0.5f);
  player.Tap("claimNextButton");
  player.Tap("thanksButton");
  player.UntilClosed("RetentionMilestoneReward");
  EXPECT_EQ(florins(), before + 100);

  player.UntilClosed("RetentionMilestoneReward");
  player.Restart();
  player.Wait(1);
  EXPECT_FALSE(player.IsOpen("RetentionMilestoneReward"));

  player.Skip(24);
  player.Restart();
  robot::Autoplay(player).Until([&] { return player.IsOpen("RetentionMilestoneReward"); });  // after the day's gift
  player.Tap("claimButton");
  player.Until("Thanks!");
}

TEST(RetentionMilestones, TomorrowsCanBeClaimedFromMidnightOn) {
  GamePlayer player(Save().AtLevel(9).GreetedByMilestones());
  player.UntilOpen("RetentionMilestoneReward");
  player.Wait(0.5f);
  player.Tap("claimNextButton");
  player.Until("Thanks!");
  const platform::TimeSpan timeOfDay = platform::Application::Loop().UtcNow().TimeOfDay();
  player.Skip(24 - timeOfDay.TotalHours() - 0.001);
  player.Wait(6);
  EXPECT_TRUE(player.CanTap("claimNextButton"));
}

TEST(RetentionMilestones, ARefusedClaimLeavesThePopupAsItWas) {
  GamePlayer player(Save().AtLevel(9).GreetedByMilestones());
  player.UntilOpen("RetentionMilestoneReward");
  // The rewards are claimed without the popup's knowledge, so the engine refuses the next claim.
  for (const auto& milestone :
       player.Get<RetentionMilestoneRewardContext>().LastPlayerRetentionMilestonesDto()->Milestones) {
    engine::ClaimRetentionMilestoneRequest request;
    request.MilestoneId = milestone.Id;
    if (milestone.RequiredLoginDays == 0)
      Finish(player, player.Get<IMetaEngineBridge>().ClaimRetentionMilestone(request));
  }
  player.ExpectError("GenericCrashlyticsException: [EngineLoggerMediator] Error : Player tired to claim");
  player.ExpectError("GenericCrashlyticsException: received Invalid Response");
  player.ExpectError("GenericCrashlyticsException: Unable to claim retention milestone");
  player.Tap("claimNextButton");
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("claimNextButton"));
  player.Tap("close");
  player.Play(1);
}

}  // namespace
}  // namespace client
