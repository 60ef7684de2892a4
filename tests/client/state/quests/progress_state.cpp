#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "engine/dto/player_dto.h"
#include "platform/text/localization.h"
#include "tests/client/support/changed_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using engine::PlayerDTO;
using testing::ElementsAre;

TEST(AchievementState, ShowsTheTierReachedAndTheRewardThatIsNext) {
  GamePlayer player(Save().AtLevel(8));
  const AchievementContext& context = player.Get<AchievementContext>();
  const auto [id, before] = *context.AchievementDtos().begin();
  const std::int32_t waiting = context.NotificationCount().Value();
  ASSERT_FALSE(before.IsClaimable());
  int replaced = 0;
  const auto counting = context.AchievementDtos().ObserveReplace().Subscribe([&] { ++replaced; });

  AnswerWith(player, [](PlayerDTO& dto) { dto.Achievements->Achievements[0].CurrentLevelIndex = 2; });
  const AchievementClientDto& entry = context.AchievementDtos().At(id);
  EXPECT_EQ(replaced, 1);
  EXPECT_EQ(context.NotificationCount().Value(), waiting + 1);
  EXPECT_NE(entry.Name, before.Name);
  EXPECT_EQ(entry.TargetProgress, before.TargetProgress);
  EXPECT_FALSE(entry.Rewards.empty());

  AnswerWith(player, [id](PlayerDTO& dto) { dto.Achievements->Achievements[0] = {id, 5, 5}; });
  EXPECT_EQ(entry.TargetProgress, 0);
  EXPECT_TRUE(entry.Rewards.empty());

  platform::TheLocalization().SetLanguage("Spanish");
  EXPECT_NE(entry.Description, before.Description);
}

TEST(QuestState, AsksForItsWindowOnceAndNotDuringASpin) {
  GamePlayer player(Save().AtLevel(8));
  QuestsContentController& quests = player.Get<QuestsContentController>();
  EXPECT_TRUE(quests.IsFeatureUnlocked().Value());
  EXPECT_EQ(quests.DidFinishedAllQuests().Value(), true);
  AnswerWith(player, [](PlayerDTO& dto) {
    dto.DailyQuests->Quests = {platform::Make<engine::ClaimableQuestDTO>(platform::Guid(), 5),
                               platform::Make<engine::ActiveQuestDTO>(platform::Guid(), 4, 5)};
  });
  EXPECT_EQ(quests.DidFinishedAllQuests().Value(), false);
  EXPECT_TRUE(quests.HasAnyQuestReward().Value());

  platform::Hold spin = quests.BlockQuests();
  quests.ShowQuestsWhenAvailable().Forget();
  player.Wait(1);
  EXPECT_FALSE(quests.NeedToShow.Value());
  spin.Dispose();
  player.Wait(0.1f);
  EXPECT_TRUE(quests.NeedToShow.Value());

  quests.NeedToShow.Set(false);
  quests.ShowQuestsWhenAvailable().Forget();
  EXPECT_FALSE(quests.NeedToShow.Value());
}

TEST(SeasonState, AClaimReplacesOneMilestoneAndTheEndFetchesThePlayer) {
  using enum engine::MilestoneRewardStateType;
  GamePlayer player(Save().AtLevel(8));
  const SeasonPassContext& season = player.Get<SeasonPassContext>();
  std::vector<std::string> changes;
  platform::DisposalList watching;
  season.MilestoneDTOs().ObserveReset().Subscribe([&] { changes.push_back("reset"); }).AddTo(watching);
  season.MilestoneDTOs().ObserveReplace().Subscribe([&] { changes.push_back("replace"); }).AddTo(watching);

  AnswerWith(player, [](PlayerDTO& dto) {
    dto.SeasonPass->Milestones[1].FreeReward.MilestoneRewardState = Claimable;
    dto.SeasonPass->Milestones[1].PaidReward.MilestoneRewardState = Claimable;
  });
  EXPECT_THAT(changes, ElementsAre("replace"));
  const std::int32_t free = season.ClaimableCount().Value();
  AnswerWith(player, [](PlayerDTO& dto) { dto.SeasonPass->DidPay = true; });
  EXPECT_THAT(changes, ElementsAre("replace", "reset", "reset"));
  EXPECT_GT(season.ClaimableCount().Value(), free);

  const auto soon = player.Get<ClientTimeProvider>().GetCurrentUtcDateTime() + platform::TimeSpan::FromSeconds(2);
  AnswerWith(player, [soon](PlayerDTO& dto) { dto.SeasonPass->EndDateInUtc = soon; });
  player.Wait(1.5f);
  EXPECT_TRUE(season.SeasonPassDTOWithoutMilestones().Value()->DidPay);
  player.Wait(1);
  EXPECT_FALSE(season.SeasonPassDTOWithoutMilestones().Value()->DidPay);

  AnswerWith(player, [](PlayerDTO& dto) { dto.SeasonPass->Milestones[0].FreeReward.MilestoneRewardState = Claimable; });
  AnswerWith(player, [](PlayerDTO& dto) { dto.SeasonPass.reset(); });
  EXPECT_EQ(season.ClaimableCount().Value(), 0);
}

TEST(LoginStreak, ItsPopupComesOnlyAtALaunchWithANewEarlyDay) {
  GamePlayer player;
  const auto popupsAtLaunch = [&](std::vector<std::int32_t> streaks) {
    EngineNotificationsContainer notifications;
    ConsecutiveLoginContext context(
        {player.Get<ClientTimeProvider>(), notifications, player.Get<VarnholdResourceProvider>()});
    for (const std::int32_t streak : streaks) {
      PlayerDTO dto;
      dto.ConsecutiveLogins = {streak, player.Get<ClientTimeProvider>().GetCurrentUtcDateTime()};
      context.OnNewPlayer(dto);
    }
    return notifications.ImmediateNotifications().Count();
  };
  EXPECT_EQ(popupsAtLaunch({2}), 1);
  EXPECT_EQ(popupsAtLaunch({2, 3}), 0);
  EXPECT_EQ(popupsAtLaunch({3}), 0);
  EXPECT_EQ(popupsAtLaunch({5}), 0);
  EXPECT_EQ(popupsAtLaunch({0}), 1);
}

}  // namespace
}  // namespace client
