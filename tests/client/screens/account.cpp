#include <gmock/gmock.h>

#include "app/sandboxed/sandboxed_game.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/consecutive_login.h"
#include "client/contracts/screens/notification_permission.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/account/cloud_save.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/screens/account/rate_us_popup.h"
#include "client/screens/account/sign_in.h"
#include "client/screens/login_streak/streak_popup.h"
#include "client/screens/reminders/permission.h"
#include "client/screens/reminders/reminders.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/settings/game_settings.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/dto/quests_dto.h"
#include "engine/dto/season_pass_dto.h"
#include "engine/meta/online/cloud_save.h"
#include "engine/meta/online/identity_client.h"
#include "engine/model/player/player.h"
#include "platform/core/deep_copy.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"
#include "platform/scene/template.h"
#include "platform/text/localization.h"
#include "robot/autoplay.h"
#include "sandbox/server/stand_in_server.h"
#include "sandbox/services/simulated_notifications.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"
#include "tests/support/loaded_content.h"

namespace client {
namespace {

using testing::SizeIs;

void PlayUntilSeen(GamePlayer& player, const char* text) {
  robot::Autoplay(player).Until([&] { return player.Sees(text); });
}

std::ptrdiff_t CountClaimedDays() {
  return std::ranges::count_if(platform::Node::World().GetAllInChildren<ConsecutiveLoginBonusRow>(),
                               [](const auto& day) { return day->GetNode().Find("claimed")->IsActive(); });
}

TEST(LoginStreak, IsShownOnTheNextDayAndItsBonusExplainedOnce) {
  Save save;
  save.AtLevel(4).Player().ConsecutiveLogins->ConsecutiveLogins = 2;
  GamePlayer player(save);
  player.Skip(24);
  player.Restart();
  PlayUntilSeen(player, "Campfire");
  player.Tap("continueButton");
  const auto explain = [&](ConsecutiveLoginEffectType effect) {
    return ShowConsecutiveLoginEffectIfDue(player.Get<ScenesController>(), effect);
  };
  EXPECT_TRUE(explain(ConsecutiveLoginEffectType::SeasonPassMultiplier).IsCompleted()) << "not earned yet";
  const platform::Task<> explained = explain(ConsecutiveLoginEffectType::SpecialPick);
  player.Until("From the campfire!");
  Finish(player, explained);
  EXPECT_TRUE(explain(ConsecutiveLoginEffectType::SpecialPick).IsCompleted());
}

TEST(LoginStreak, GrowsByTheDayIsShownUntilItIsFullAndLapses) {
  GamePlayer player(Save().AtLevel(4));
  struct Visit {
    double HoursLater;
    std::int32_t Streak;
    bool IsShown;
  };
  const Visit visits[] = {{24, 2, true}, {1, 2, false}, {23, 3, true}, {24, 4, true}, {24, 5, false}, {48, 0, true}};
  for (const Visit& visit : visits) {
    player.Skip(visit.HoursLater);
    player.Restart();
    std::optional<std::ptrdiff_t> daysShown;
    robot::Autoplay(player).Until([&] {
      if (player.Sees("Campfire")) daysShown = CountClaimedDays();
      return player.CanTap("spin");
    });
    EXPECT_EQ(player.Get<ConsecutiveLoginContext>().LoginIndex().Value(), visit.Streak);
    EXPECT_EQ(daysShown.has_value(), visit.IsShown) << visit.Streak;
    if (daysShown) EXPECT_EQ(*daysShown, visit.Streak == 0 ? 0 : visit.Streak + 1);
  }
}

TEST(LoginStreak, MultipliesMedalsOnTheirTile) {
  Save save;
  save.AtLevel(4).Player().ConsecutiveLogins->ConsecutiveLogins = 4;
  GamePlayer player(save);
  platform::Node& top = player.Get<ScenesController>().GetLoadedSceneController(SceneConsts::NavigationBar)->GetNode();
  platform::Template<RewardRow>("rewards/row").Instantiate(top).Add({ClientRewardType::SeasonPassCurrency, 6666});
  player.Until("4,444");
  player.Until("6,666");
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

  player.Restart();
  player.Tap("topBarSettingButton");
  player.Until([&] { return player.CanTap("newGameButton"); }, "the menu is open");
  EXPECT_FALSE(player.CanTap("signInButton"));
}

TEST(Account, TheGiftForSigningInWaitsForTheNextRunIfThisOneEnds) {
  GamePlayer player(Save().AtLevel(4));
  const std::int64_t gems = player.Get<PlayerDataController>().HardCurrency().Visual().Value();
  player.Tap("heroesTab");  // the gift waits while this tab is open
  for (const char* const step : {"topBarSettingButton", "signInButton", "socialButton", "Agree", "newGameButton"})
    player.Tap(step);
  player.Play(2);
  EXPECT_GT(player.Get<PlayerDataController>().HardCurrency().Visual().Value(), gems);
}

TEST(Account, SigningInAfterAStartWithoutTheServerBringsTheGiftAllTheSame) {
  platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut);
  const auto setCondition = [](sandbox::ServerCondition condition) {
    platform::TheScenes().Global().Get<sandbox::StandInServer>().SetCondition(condition);
  };
  game.Start = [=, start = game.Start](const platform::Launch& launch) {
    start(launch);
    setCondition(sandbox::ServerCondition::Gone);
  };
  robot::Options options;
  for (const char* const complaint :
       {"GenericCrashlyticsException: [EngineLoggerMediator] Error : tried to promote before being logged in",
        "GenericCrashlyticsException: received Invalid Response Fail", "Cannot represent the given id",
        "PlayerId is null", "GenericCrashlyticsException: An exception occurred (ResourceManagerExceptionHandler",
        "GenericCrashlyticsException: An exception occurred (Unable to load DataHolder)"})
    options.ExpectedErrors.emplace_back(complaint);
  GamePlayer player(game, options);
  setCondition(sandbox::ServerCondition::Sound);
  for (const char* const step : {"topBarSettingButton", "signInButton", "socialButton", "Agree"}) player.Tap(step);
  player.Play(2);
  EXPECT_TRUE(player.Get<PlayerDataController>().IsSyncedWithFacebook().Value());
}

void TakeOver(GamePlayer& player, platform::Ref<engine::Player> remote) {
  const std::int64_t gems = remote->Resources.GetValueByType(engine::MetaGameResourceType::HardCurrency);
  player.Get<LoadPlayerCloudSave>().HandleFakeCloudSaveData(remote).Forget();
  player.Until("Welcome back");
  player.Tap("loadButton");
  player.Wait(3);
  player.Play(1);
  EXPECT_EQ(player.Get<PlayerDataController>().HardCurrency().Visual().Value(), gems);
}

TEST(Account, TheServersSaveTakesThePlaceOfTheDevices) {
  const auto remote = Save().WithGems(777).Get<engine::IGameDataAccess>().GetPlayerState();
  GamePlayer player(Save().AtLevel(4).WithGems(5));
  const auto countUnlocked = [&services = player.Get<EngineHost>().Container()] {
    return std::ranges::count_if(
        services.GetInstance<engine::GameMetadataController>().AllEntities(), [&](const auto& entity) {
          return services.GetInstance<engine::EntityUnlockedController>().IsUnlocked(entity.first);
        });
  };
  const auto unlockedBefore = countUnlocked();
  struct Prize : engine::IClaimableNotification {};
  auto& waiting = player.Get<EngineNotificationsContainer>();
  waiting.AddNotifications({platform::Make<Prize>()});
  player.Tap("Shop");
  TakeOver(player, remote);
  EXPECT_LT(countUnlocked(), unlockedBefore) << "picks offer only what this save has unlocked";
  for (const auto& [id, notification] : waiting.ClaimableNotifications())
    EXPECT_FALSE(platform::Is<Prize>(notification));
}

// The pick is closed and ends as a failed step, which must not close the popup, too.
TEST(Account, TheServersSaveCanComeDuringAPick) {
  const auto remote = Save().WithGems(777).Get<engine::IGameDataAccess>().GetPlayerState();
  GamePlayer player(Save().AtLevel(4).WithGems(5));
  player.Play(0);
  player.Tap("spin");
  player.Until("Take one");
  TakeOver(player, remote);
}

// Uploads a save with more gems, as the player's other device would.
void PlayOnTheTablet(GamePlayer& phone) {
  engine::IGameDataAccess& store = phone.Get<EngineHost>().Store();
  const auto save = platform::DeepCopy(store.GetPlayerState());
  save->Resources.TryToAdd(engine::MetaGameResourceType::HardCurrency, 700);
  ++save->Cooldown.SpinCounter;
  save->IncrementSaveNumber();
  phone.Get<EngineHost>()
      .Container()
      .GetInstance<engine::IdentityApiClient>()
      .UpdateSaveFile({*store.GetRemoteIdentity(), engine::ComputeCompressedSave(*save), save->SaveNumber()}, {})
      .Forget();
  platform::Application::Loop().AwaitWorkInFlight();
}

TEST(Account, WhatWasPlayedElsewhereIsThereSoonAfterTheNetworkAndEndsNoRun) {
  enum class Network { ThereAtOnce, LateAfterAPause, LateAfterAStart, AbsentUntilThePause };
  for (const Network network :
       {Network::ThereAtOnce, Network::LateAfterAPause, Network::LateAfterAStart, Network::AbsentUntilThePause}) {
    SCOPED_TRACE(static_cast<int>(network));
    auto condition = sandbox::ServerCondition::Sound;
    const auto setCondition = [&condition] {
      platform::TheScenes().Global().Get<sandbox::StandInServer>().SetCondition(condition);
    };
    Save save;
    save.AtLevel(4).WithGems(5);
    platform::Game game = StartingFrom(save);
    game.Start = [&, start = game.Start](const platform::Launch& launch) {
      start(launch);
      setCondition();
    };
    GamePlayer player(game);
    player.Play(1);
    const auto run = player.Get<EngineHost>().Store().GetPlayerState()->LastActiveGameId;
    if (network == Network::AbsentUntilThePause) {
      condition = sandbox::ServerCondition::Gone;
      setCondition();
      player.Restart();
      player.Wait(60);
      condition = sandbox::ServerCondition::Sound;
      setCondition();
    }
    player.Pause();
    platform::Application::Loop().AwaitWorkInFlight();
    PlayOnTheTablet(player);

    player.Skip(1);
    if (network == Network::LateAfterAPause || network == Network::LateAfterAStart)
      condition = sandbox::ServerCondition::Gone;
    setCondition();
    player.Resume();
    if (network == Network::LateAfterAStart) player.Restart();
    player.Wait(7);
    condition = sandbox::ServerCondition::Sound;
    setCondition();
    player.Wait(8);
    player.Play(0);
    EXPECT_EQ(player.Get<PlayerDataController>().HardCurrency().Visual().Value(), 705);
    EXPECT_EQ(player.Get<EngineHost>().Store().GetPlayerState()->LastActiveGameId, run) << "the run is still open";
  }
}

// It may have been for an advert or a payment.
TEST(Account, AShortAbsenceRestartsNothingAlsoWithoutASignIn) {
  GamePlayer player({.Launch = {.Home = {}, .IsOffline = true}});
  player.Wait(60);
  player.Pause();
  player.Skip(0.005);
  player.Resume();
  EXPECT_FALSE(player.Get<VxCloudSavePeriodicSaver>().MayRestart());
}

TEST(Account, AfterTheShortestVisitTheSaveIsUploadedAgain) {
  GamePlayer player{Save()};
  const auto putAway = [&] {
    player.Pause();
    return player.Get<EngineHost>().Store().GetPlayerState()->SaveNumber();
  };
  const std::int32_t first = putAway();
  player.Skip(0.05);
  player.Resume();
  player.Wait(1);
  EXPECT_GT(putAway(), first);
}

// A device that shares the server with others. They run one after the other.
struct Device : robot::Player {
  Device(const platform::Game& game, const TemporaryHome& home, std::uint32_t seed)
      : robot::Player(game, {.Launch = {home.Path}, .Seed = seed}) {
    Play(0);
  }
  void Play(int spins) { robot::Autoplay(*this).Spins(spins); }
  void SignIn(const char* name, const char* answer) {
    for (const char* const button : {"topBarSettingButton", "signInButton", "socialButton", "typed"}) Tap(button);
    Type(name);
    Wait(0.1f);
    Tap(answer);
    Wait(3);
  }
  engine::Player& Saved() const { return *platform::TheScenes().Global().Get<EngineHost>().Store().GetPlayerState(); }
  std::int64_t Coins() const {
    return platform::TheScenes().Global().Get<PlayerDataController>().SoftCurrency().Visual().Value();
  }
};

TEST(Account, ASecondDeviceGetsTheSaveOnlyBySigningInUnderTheSameName) {
  constexpr std::int64_t Fortune = 77'000;
  const TemporaryHome first, second, third;
  const platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut);
  {
    Device phone(game, first, 1);
    phone.Saved().Resources.TryToAdd(engine::MetaGameResourceType::SoftCurrency, Fortune);
    for (const auto& relic : engine::OwnContent().Relics)
      phone.Saved().RelicData.Relics.Set(relic->Id, {.TypeId = relic->Id});
    phone.SignIn("Wren", "Agree");
    phone.Play(4);
    phone.Pause();  // uploads the save
    phone.Resume();
    phone.Wait(10);
  }
  {
    Device stranger(game, third, 2);
    stranger.SignIn("Rook", "Agree");
    EXPECT_FALSE(stranger.Sees("Welcome back"));
  }
  Device tablet(game, second, 3);
  tablet.SignIn("Wren", "Cancel");
  EXPECT_FALSE(tablet.Sees("Welcome back"));
  tablet.Play(0);
  tablet.SignIn("Wren", "Agree");
  tablet.Until("Welcome back");
  EXPECT_LT(tablet.Coins(), Fortune) << "not before the player has said so";
  const auto leftRun = tablet.Saved().LastActiveGameId;
  tablet.Tap("loadButton");
  tablet.Wait(3);
  tablet.Play(1);
  EXPECT_NE(tablet.Saved().LastActiveGameId, leftRun);
  EXPECT_GE(tablet.Coins(), Fortune);
  tablet.Restart();
  tablet.Play(1);
  EXPECT_GE(tablet.Coins(), Fortune);
  EXPECT_THAT(platform::PerApplication<platform::Preferences>().GetString("UnlockRelicSlotsKey"),
              testing::Not(testing::HasSubstr("Knight")))
      << "the knight's relic slots are not new to this player";
}

TEST(Account, SigningInIsProposedAtTheStartOnlyAfterAChestAndOnlySoOften) {
  GamePlayer player(Save().AtLevel(4));
  auto& config = const_cast<ClientFeatureConfig&>(player.Get<VarnholdResourceProvider>().ClientFeatureConfig());
  config.ShowExternalLoginWindowPopup = true;
  config.MaxTimesShowedLoginPopupWindowOnLogin = 1;
  const auto start = [&] { return player.Get<ExternalIdLoginManager>().ShowLoginInPreloaderIfNeeded(); };
  EXPECT_TRUE(start().IsCompleted());

  player.Tap("Shop");
  player.Tap("Free");
  player.Play(0);
  const platform::Task<> proposed = start();
  player.Until("before you set out");
  player.Tap("Not now");
  Finish(player, proposed);
  EXPECT_THAT(EventsSent(player, "login_window_display"), testing::ElementsAre(testing::HasSubstr("PreloaderPopup")));
  EXPECT_TRUE(start().IsCompleted());
}

TEST(Account, TheProfileIsShownAndEditedAboveTheAchievements) {
  GamePlayer player(Save().AtLevel(8));
  player.OpenTab("seasonTab");
  player.Tap("questsPage");
  player.Tap("achievementsButton");
  player.Until("Anonymous");
  player.Tap("editProfileButton");
  player.Tap("That's me");
  const PlayerProfileContext& profile = player.Get<PlayerProfileContext>();
  player.Until([&] { return profile.HasRealServerProfile().Value(); }, "the server has the profile");
  player.Until(profile.ProfileData().Value()->Name);
}

TEST(Account, ARatingIsAskedForOnceAsThePlayerHasRisenToTheSixthLevel) {
  GamePlayer player(Save().JustRisenTo(5));
  PlayerPrefUtil::SetBoolean(OfDevice("RateUsView::_didShowRateUs"), false);
  robot::Autoplay(player).Until([&] { return player.IsOpen("RateUsPopUp"); });
  player.Tap("rateButton");
  player.UntilClosed("RateUsPopUp");
  Finish(player, player.Get<RateUsHandler>().TryShow());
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
              testing::AllOf(testing::IsSupersetOf({"12", "51"}), testing::Not(testing::Contains("31"))));
  player.Get<GameSettingsController>().OnNotificationChanged(false);
  EXPECT_THAT(pendingWhileAway(), SizeIs(0));
}

TEST(Reminders, AreOfferedAsTheLastQuestIsDoneAndNeverAgainOnceTheDeviceHasRefused) {
  GamePlayer player(Save().AtLevel(5).WithQuestsUnderWay());
  PlayerPrefUtil::SetBoolean(OfPlayer("FirstTimePlayerCompletesAllDailyQuestKey"), false);
  player.Play(0);
  PlayerDataController& data = player.Get<PlayerDataController>();
  const auto done = platform::Make<engine::PlayerDTO>(*data.LastPlayerDto().Value());
  done->DailyQuests->Quests.clear();
  data.SetNewPlayerData(done);
  player.Until("All quests done!");
  player.Tap("acceptButton");
  player.Tap("Refuse");
  player.Play(1);
  EXPECT_TRUE(player.Get<INotificationPermission>()
                  .TryRequest(CustomLocalNotificationTriggerType::PlayerCloseTournamentEndRun)
                  .IsCompleted());
}

TEST(Reminders, AreOfferedWithTheLastFreeBasket) {
  GamePlayer player(Save().AtLevel(4));
  player.Get<TutorialGlobalEvents>().OnClaimRvGift();  // the first free chest of a day brings no offer of reminders
  player.Tap("Shop");
  player.Tap("Free");
  PlayUntilSeen(player, "No free basket is left");
}

TEST(Reminders, HaveTheirWordsInEveryLanguageAndWarnOfAStreakOnlyInTime) {
  using platform::TimeSpan;
  GamePlayer player(Save().AtLevel(5));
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

  auto& season =
      const_cast<engine::SeasonPassDTO&>(*player.Get<SeasonPassContext>().SeasonPassDTOWithoutMilestones().Value());
  const auto isRemindedOfSeason = [&](double hoursLeft) {
    season.EndDateInUtc = player.Get<ClientTimeProvider>().GetCurrentUtcDateTime() + TimeSpan::FromHours(hoursLeft);
    return player.Get<NotificationManager>()
        .DelayOf(LocalNotificationTypes::SeasonPassIsActiveId, TimeSpan::FromHours(30))
        .has_value();
  };
  EXPECT_TRUE(isRemindedOfSeason(40));
  EXPECT_FALSE(isRemindedOfSeason(24)) << "it would come after the season's end";
}

}  // namespace
}  // namespace client
