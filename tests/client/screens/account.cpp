#include <gmock/gmock.h>

#include "client/contracts/screens/consecutive_login.h"
#include "client/contracts/screens/notification_permission.h"
#include "client/integration/account/cloud_save.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/screens/reminders/reminders.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/dto/quests_dto.h"
#include "platform/scene/assets.h"
#include "platform/text/localization.h"
#include "robot/autoplay.h"
#include "sandbox/services/simulated_notifications.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using testing::SizeIs;

void PlayUntilSeen(GamePlayer& player, const char* text) {
  robot::Autoplay(player).Until([&] { return player.Sees(text); });
}

TEST(LoginStreak, IsShownOnTheNextDayAndItsBonusExplainedOnce) {
  GamePlayer player(Save().AtLevel(4));
  player.Skip(24);
  player.Restart();
  PlayUntilSeen(player, "Daily Streak");
  player.Tap("continueButton");
  const auto explain = [&](ConsecutiveLoginEffectType effect) {
    return ShowConsecutiveLoginEffectIfDue(player.Get<ScenesController>(), effect);
  };
  EXPECT_TRUE(explain(ConsecutiveLoginEffectType::SpecialPick).IsCompleted()) << "not earned yet";
  const platform::Task<> explained = explain(ConsecutiveLoginEffectType::ExpBonusInStageComplete);
  player.Until("Streak bonus!");
  Finish(player, explained);
  EXPECT_TRUE(explain(ConsecutiveLoginEffectType::ExpBonusInStageComplete).IsCompleted());
}

TEST(Account, SigningInCanBeCancelledAndThenDone) {
  GamePlayer player{Save()};
  player.Tap("topBarSettingButton");
  for (const char* const answer : {"Cancel", "Agree"}) {
    player.Tap("signInButton");
    player.Tap("socialButton");
    player.Tap(answer);
  }
  player.Until([&] { return player.Get<PlayerDataController>().IsSyncedWithFacebook().Value(); }, "the save is tied");
  EXPECT_FALSE(player.CanTap("signInButton"));
  EXPECT_THAT(EventsSent(player, "login_window_display"), SizeIs(2));
}

TEST(Account, TheServersSaveTakesThePlaceOfTheDevices) {
  const auto remote = Save().WithGems(777).Get<engine::IGameDataAccess>().GetPlayerState();
  GamePlayer player(Save().AtLevel(2).WithGems(5));
  player.Tap("Shop");
  player.Get<LoadPlayerCloudSave>().HandleFakeCloudSaveData(remote).Forget();
  player.Until("Welcome back");
  player.Tap("loadButton");
  player.Wait(3);
  player.Play(1);
  EXPECT_EQ(player.Get<PlayerDataController>().HardCurrency().Visual().Value(), 777);
}

TEST(Account, ARatingIsAskedForAtTheSixthLevel) {
  GamePlayer player(Save().JustRisenTo(5));
  PlayUntilSeen(player, "Having fun?");
  player.Tap("rateButton");
  player.Play(1);
  EXPECT_THAT(Journalled(player, {"RequestReview"}), SizeIs(1));
  EXPECT_THAT(EventsSent(player, "rate_us_shown"), SizeIs(1));
}

TEST(Reminders, NeedPermissionAndArePendingOnlyWhileAway) {
  using enum CustomLocalNotificationTriggerType;
  GamePlayer player{Save()};
  const auto ask = [&](auto moment) { return player.Get<INotificationPermission>().TryRequest(moment); };
  const auto pendingWhileAway = [&] {
    const auto& pending = player.Get<sandbox::SimulatedNotifications>().Pending;
    player.Pause();
    std::vector<std::string> ids;
    for (const platform::LocalNotification& reminder : pending) ids.push_back(reminder.Id);
    player.Resume();
    EXPECT_THAT(pending, SizeIs(0));
    return ids;
  };
  const platform::Task<> declined = ask(PlayerCollectDailyGift);
  player.Tap("declineButton");
  Finish(player, declined);
  EXPECT_TRUE(ask(PlayerCollectDailyGift).IsCompleted());
  EXPECT_THAT(pendingWhileAway(), SizeIs(0));

  const platform::Task<> accepted = ask(FirstTimePlayerCollectAllHisHourlyGift);
  player.Tap("acceptButton");
  player.Tap("Allow");
  Finish(player, accepted);
  EXPECT_THAT(pendingWhileAway(),
              testing::AllOf(testing::IsSupersetOf({"12", "51"}), testing::Not(testing::Contains("20"))));
  player.Get<GameSettingsController>().OnNotificationChanged(false);
  EXPECT_THAT(pendingWhileAway(), SizeIs(0));
}

TEST(Reminders, AreOfferedWhenAllQuestsAreDoneAndNeverAgainOnceTheDeviceHasRefused) {
  GamePlayer player(Save().AtLevel(4));
  PlayerPrefUtil::SetBoolean("FirstTimePlayerCompletesAllDailyQuestKey", false);
  player.Restart();
  PlayUntilSeen(player, "All done for today");
  player.Tap("acceptButton");
  player.Tap("Refuse");
  player.Play(1);
  EXPECT_TRUE(player.Get<INotificationPermission>()
                  .TryRequest(CustomLocalNotificationTriggerType::PlayerCloseTournamentEndRun)
                  .IsCompleted());
}

TEST(Reminders, HaveTheirWordsInEveryLanguageAndWarnOfAStreakOnlyInTime) {
  using platform::TimeSpan;
  GamePlayer player(Save().AtLevel(4));
  for (const NotificationTier& tier : platform::LoadAsset<ReminderConfig>("reminders")->NotificationsTiers) {
    for (const auto& [type, terms] : tier.Reminders) {
      for (const std::string& term : terms) {
        for (const platform::Language& language : platform::TheLocalization().Languages())
          EXPECT_TRUE(platform::TheLocalization().Find("Reminders/Text/" + term, language.Name)) << term;
      }
    }
  }

  auto& quests = const_cast<engine::QuestsDTO&>(*player.Get<PlayerDataController>().Quests().Value());
  const auto warning = [&](std::int32_t streak, double hoursLeft) {
    quests.StreakAmount = streak;
    quests.StreakResetTime = TimeSpan::FromHours(hoursLeft);
    return player.Get<NotificationManager>().DelayOf(LocalNotificationTypes::QuestStreakIsAlmostOver, {});
  };
  EXPECT_EQ(warning(2, 10), TimeSpan::FromHours(7));
  EXPECT_FALSE(warning(1, 10));
  EXPECT_FALSE(warning(2, 3));
}

}  // namespace
}  // namespace client
