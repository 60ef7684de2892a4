#include <gmock/gmock.h>

#include "client/analytics/events/data_movement.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notification_handler.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/account/profile_pictures.h"
#include "client/integration/account/time_travel.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/bridge/request_pipelines.h"
#include "client/integration/bridge/reward_guesser.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/data_movement.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/meta/online/name_generator.h"
#include "engine/meta/online/player_profile.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using engine::MetaGameResourceType;

// Each call makes a new grant id, so two calls count as two gifts and not as a repetition of one.
// The task is returned unfinished, which lets a test line up several requests.
auto AddGems(GamePlayer& player, std::int64_t gems) {
  return player.Get<IMetaEngineBridge>().ClientTrustAddPlayerResources(
      Grant(platform::Guid::New().ToString()), {{{MetaGameResourceType::HardCurrency, gems}}},
      {AnalyticPlayerDataMovementSourceType::PlayerLevelUpDoubleCurrenciesUsingAd});
}

TEST(Bridge, RequestsAreAnsweredInTheirOrderAndWhatTheyChangedCanBeToldAndIsStored) {
  GamePlayer player(Save().WithGems(100));
  // Three requests are lined up and only the last is waited for. That the others are complete by
  // then shows that the order is kept.
  const auto first = AddGems(player, 1);
  const auto between = player.Get<GameEngineBridge>().RequestRefreshGameState();
  const auto last = Finish(player, AddGems(player, 20));
  ASSERT_TRUE(first.IsCompleted() && between.IsCompleted());

  // The refresh was answered after the first gem and before the other 20, so the difference
  // between the two answers is 20 and not 21.
  const std::vector<ClientRewardData> told =
      GuessReward(*between.Result()->Player, *last->Player, *between.Result()->Game, nullptr);
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(told[0].ClientRewardType, ClientRewardType::HardCurrency);
  EXPECT_EQ(told[0].Amount, 20);

  player.Restart();
  // 100 + 1 + 20, read after a restart and thus from what was stored.
  EXPECT_EQ(player.Get<PlayerDataController>().HardCurrency().Data().Value(), 121);
}

// On each notification, this reads the player that is on the disk, and then fails.
struct Witness final : IGlobalEngineNotificationHandler {
  explicit Witness(const std::string& home) : File(home + "/preferences") {}

  // Reads the stored player before it throws, so the record survives the failure.
  void Handle(const platform::Ref<engine::INotification>&) override {
    PlayerWhenTold = platform::Preferences(File).GetString("PlayerKey");
    throw platform::Exception("A listener has failed");
  }

  std::string File, PlayerWhenTold;
};

TEST(Bridge, WhatIsGivenReachesTheDiskBeforeAnybodyHears) {
  const TemporaryHome home;
  // Each answer repeats the notification of a level-up until that is claimed.
  GamePlayer player(Save().JustRisenTo(2), {.Launch = {.Home = home.Path}});
  player.Until("Level up!");
  Witness witness(home.Path);
  IGlobalEngineNotificationHandler* const handlers[] = {&witness};
  RequestPipelines& pipelines = player.Get<RequestPipelines>();
  // Puts the witness in place of the usual handlers, while the other services are the game's own.
  pipelines.Inject({player.Get<EngineHost>(), player.Get<IGrantBook>(), player.Get<AnalyticDataMovements>(),
                    player.Get<EngineNotificationsContainer>(), handlers, nullptr});
  player.ExpectError("Exception: A listener has failed");

  // The answer is Ok although the handler has thrown, so a failing listener doesn't spoil the
  // request.
  EXPECT_EQ(Finish(player, AddGems(player, 20))->Result, engine::ResponseResultType::Ok);
  // If the gems were stored only after the notification, the witness would have read a player
  // without them and the two texts would differ.
  EXPECT_EQ(witness.PlayerWhenTold, platform::Preferences(witness.File).GetString("PlayerKey"));
  // The witness and the handlers are declared after the player and would be destroyed before it.
  // Quitting here ends the game while they still exist.
  player.Quit();
}

TEST(Bridge, ARefusalChangesNoMirrorAndTheRunGoesOn) {
  GamePlayer player;
  player.ExpectError(
      "GenericCrashlyticsException: [EngineLoggerMediator] String Exception : failed to execute command");
  player.ExpectError("GenericCrashlyticsException: received Invalid Response Fail");
  // Taken before the refused request, so that the comparison below shows the mirror still holding
  // the same game.
  const auto before = player.Get<GameDataController>().LastGameDto().Value();
  const auto refused = Finish(player, player.Get<GameEngineBridge>().WatchRvInGameShop());
  EXPECT_NE(refused->Result, engine::ResponseResultType::Ok);
  EXPECT_EQ(player.Get<GameDataController>().LastGameDto().Value(), before);
  player.Play(1);
}

TEST(Bridge, ARunStartsInAnyOfTheHerosWorlds) {
  GamePlayer player;
  const auto& worlds = player.Get<VarnholdResourceProvider>().GetHero(engine::HeroType::StartingHero).Data().WorldIds;
  IMetaEngineBridge& bridge = player.Get<IMetaEngineBridge>();
  Finish(player, bridge.EndGame());
  // The second world is asked for, so a start that always took the first would be noticed. The
  // running game is ended beforehand to make room for the new one.
  const auto started = Finish(player, bridge.StartNewGame(engine::HeroType::StartingHero, worlds.at(1)));
  ASSERT_EQ(started->Result, engine::ResponseResultType::Ok);
  EXPECT_EQ(started->Game->WorldId, worlds.at(1));
}

TEST(Bridge, AProfileIsCreatedOnceAndChangedAfterThat) {
  GamePlayer player;
  PlayerProfileContext& profile = player.Get<PlayerProfileContext>();
  const platform::Guid picture = player.Get<ProfilePictures>().GetRandomPlayerProfilePictureId({});
  EXPECT_FALSE(profile.HasRealServerProfile().Value());
  // The same call creates the profile on the first turn and changes it on the second. Fetching it
  // each time makes the name checked the one that the server knows, and HasSubstr allows for the
  // random title that is joined to it.
  for (const char* const name : {"Dragon", "Peacock"}) {
    EXPECT_TRUE(Finish(player, profile.TryCreateOrChangePlayerProfileInServer(
                                   {name, engine::NameGenerator::GetRandomTitle()}, picture)));
    Finish(player, profile.TryGetProfileFromServer());
    EXPECT_THAT(profile.ProfileData().Value()->Name, testing::HasSubstr(name));
  }
  EXPECT_TRUE(profile.HasRealServerProfile().Value());
}

TEST(Bridge, AChangeOfTheProfileIsSentAgainIfItWasLost) {
  GamePlayer player;
  PlayerProfileContext& profile = player.Get<PlayerProfileContext>();
  const platform::Guid picture = player.Get<ProfilePictures>().GetRandomPlayerProfilePictureId({});
  engine::NameFormat name{"Dragon", engine::NameGenerator::GetRandomTitle()};
  Finish(player, profile.TryCreateOrChangePlayerProfileInServer(name, picture));

  // The client still believes in its profile while the engine's store has lost it. The first
  // attempt to change the name is therefore refused, and the call reports success only because the
  // context tries again by itself.
  player.Get<EngineHost>().Store().SetPlayerProfile(nullptr);  // lets the engine refuse the first request
  player.ExpectError("GenericCrashlyticsException: received Invalid Response");
  player.ExpectError("[EngineLoggerMediator] player already exist in the server");
  name.Noun = "Peacock";
  EXPECT_TRUE(Finish(player, profile.TryCreateOrChangePlayerProfileInServer(name, picture)));
  EXPECT_EQ(profile.ProfileData().Value()->Name, name.CombinedName());
}

TEST(Bridge, TimeTravelMovesTheClockOnlyIfTheServerFollows) {
  GamePlayer player;
  player.ExpectError("Failed to update the offset to the server");
  player.ExpectError("Was unable to set the time on the server");
  // The start time is captured once, when the lambda is made, so both checks measure from the same
  // moment. The tolerance of 0.1 hours leaves six minutes for the time that the game itself takes.
  const auto hoursAhead = [&, start = player.Get<ClientTimeProvider>().GetCurrentUtcDateTime()] {
    return (player.Get<ClientTimeProvider>().GetCurrentUtcDateTime() - start).TotalHours();
  };
  Finish(player, player.Get<TimeTravel>().SetLocalAndRemoteServerOffset(platform::TimeSpan::FromHours(30)));
  EXPECT_NEAR(hoursAhead(), 30, 0.1);

  // From here on the server refuses, and the 60 hours must not reach the local clock either. It
  // stays at the 30 that both sides agreed on.
  player.Get<sandbox::StandInServer>().SetCondition(sandbox::ServerCondition::Refusing);
  Finish(player, player.Get<TimeTravel>().SetLocalAndRemoteServerOffset(platform::TimeSpan::FromHours(60)));
  EXPECT_NEAR(hoursAhead(), 30, 0.1);
}

TEST(Bridge, EachMidnightFetchesTheNewDayOnce) {
  GamePlayer player(Save().AtLevel(4));
  // The second night shows that the fetch is set up again after the first.
  for (int night = 1; night <= 2; ++night) {
    SCOPED_TRACE(night);
    const platform::DateTime now = player.Get<ClientTimeProvider>().GetCurrentUtcDateTime();
    const platform::DateTime tomorrow = now.Date().AddDays(1);
    // Skip takes hours. At 18:00:00 there are 21600 seconds left, so it skips 21594.5 / 3600 hours
    // and stops 5.5 seconds before midnight. The wait of 2 seconds then leaves 3.5, enough to
    // start counting before the day changes.
    player.Skip(((tomorrow - now).TotalSeconds() - 5.5) / 3600);
    player.Wait(2);  // until the player has been fetched because the clock was changed

    const auto& shop = player.Get<PlayerDataController>().PremiumShopDto();
    int answers = -1;  // the first call is for the current value, and doesn't count
    const platform::Subscription counting = shop.Subscribe([&](const auto&) { ++answers; });
    // Goes from about 3.5 seconds before midnight to 2.5 after it. One answer in that span means
    // that the new day was fetched, and not fetched twice.
    player.Wait(6);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(shop.Value()->LastIndividualEquipmentsRefreshDate.Date(), tomorrow);
  }
}

}  // namespace
}  // namespace client
