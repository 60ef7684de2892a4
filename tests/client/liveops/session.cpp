#include "client/analytics/analytics_controller.h"
#include "client/analytics/events/player.h"
#include "client/analytics/events/purchases.h"
#include "client/analytics/events/sessions.h"
#include "client/contracts/interstitial_ads.h"
#include "client/infra/identity/player_identity.h"
#include "client/liveops/bridge.h"
#include "platform/device/preferences.h"
#include "platform/text/localization.h"
#include "tests/client/liveops/live_player.h"

namespace client {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(LiveOpsSession, FollowsThePlayersLanguageAndIdentity) {
  LivePlayer player(Save().WithGems(70));
  EXPECT_THAT(Journalled(player, {"InitializeMessaging"}), ElementsAre(HasSubstr("true"), HasSubstr("true")));
  EXPECT_THAT(Journalled(player, {"StartLiveOpsSession"}), ElementsAre(HasSubstr("HardCurrency=70")));
  const std::string firstId = player.Get<PlayerIdentity>().RealPlayerId();
  EXPECT_EQ(Finish(player, player.Get<KinoaBridge>().GetPlayerState()).value().Identifiers.ExtraId1, firstId);
  platform::TheLocalization().SetLanguage("Spanish");
  EXPECT_THAT(Journalled(player, {"SetLiveOpsLanguage"}), ElementsAre(HasSubstr(R"("en")"), HasSubstr(R"("es")")));

  player.Service().Deliver("second_wind");
  player.Wait(0.5f);
  player.Get<PlayerIdentity>().ChangeKinoaPlayerId("another name for the same player");
  EXPECT_THAT(player.Inbox(), ElementsAre("second_wind"));

  player.Get<PlayerIdentity>().OnServerPlayerIdChange(platform::Guid::New());
  player.Wait(0.5f);
  EXPECT_THAT(player.Inbox(), IsEmpty());
  player.Get<PlayerIdentity>().OnServerPlayerIdChange(*platform::Guid::Parse(firstId));
  player.Wait(0.5f);
  EXPECT_THAT(player.Inbox(), ElementsAre("second_wind"));
  EXPECT_EQ(Journalled(player, {"StartLiveOpsSession"}).size(), 3u);
}

TEST(LiveOpsSession, HearsOfAnalyticsEventsInItsOwnKinds) {
  LivePlayer player;
  const auto heardOf = [&]<class T>(T args, bool isInRun = false) {
    const std::size_t before = Journalled(player, {"LiveOpsEvent"}).size();
    const auto event = platform::Make<AnalyticsEvent<T>>(std::move(args));
    const auto inRun = platform::Make<GameAnalyticsCompositeEvent>(event);
    inRun->Add({{"Hero", engine::HeroType::Knight}, {"Stage", 7}});
    AnalyticsController::Published()->SendEvent(isInRun ? static_cast<const IAnalyticsEventV2&>(*inRun) : *event);
    const std::vector<std::string> all = Journalled(player, {"LiveOpsEvent"});
    return std::vector(all.begin() + static_cast<std::ptrdiff_t>(before), all.end());
  };
  EXPECT_THAT(heardOf(PlayerLevelUpAnalyticsEvent{}),
              ElementsAre(HasSubstr(R"("event":"LevelUp")"), HasSubstr(R"("event":"player_level_up")")));
  EXPECT_THAT(heardOf(InAppPurchaseAnalyticsEvent{IapStatus::Completed, "1", "pouch", "USD", 1.99f}),
              ElementsAre(testing::AllOf(HasSubstr("Payment 1.99 USD for pouch"), testing::Not(HasSubstr("Current")))));
  EXPECT_THAT(heardOf(InterstitialAdsAnalyticsEvent{}), IsEmpty());
  const std::string knight = std::to_string(static_cast<int>(engine::HeroType::Knight));
  EXPECT_THAT(heardOf(RewardVideoAdSeenAnalyticsEvent{}, /*isInRun=*/true),
              ElementsAre(HasSubstr("CurrentHeroIndex=" + knight + " CurrentStageIndex=7")));

  // Only live operations take such a long list.
  player.ExpectError("Attempted to serialize a string longer than 255 characters");
  const std::string longText(300, 'x');
  EXPECT_THAT(heardOf(TournamentStartRunAnalyticsEvent{engine::HeroType::Knight, {longText}, {}}),
              ElementsAre(HasSubstr(longText)));
  EXPECT_THAT(Journalled(player, {"LiveOpsEvent", "new_session_start"}), IsEmpty());
}

TEST(LiveOpsInbox, KeepsAMessageUntilItsTimeIsUpOrItIsTakenBack) {
  LivePlayer player;
  const auto push = [&](std::string name, std::optional<int> seconds, bool isInboxMessage = true) {
    platform::LiveOpsMessage message = player.Service().Compose("second_wind");
    const std::int64_t now = message.Countdown->EndTimestamp - 72 * 3600;
    message.Uuid = message.Name = name;
    message.IsInboxMessage = isInboxMessage;
    message.Countdown =
        seconds ? std::optional(platform::LiveOpsMessage::CountdownTimer{now + *seconds}) : std::nullopt;
    player.Service().Push({message});
    player.Wait(0.2f);
  };
  push("expired", -5);
  push("endless", std::nullopt);
  push("for this session", std::nullopt, /*isInboxMessage=*/false);
  push("brief", 3);
  push("prolonged", 3);
  push("prolonged", 60);
  EXPECT_THAT(player.Inbox(), ElementsAre("for this session", "brief", "prolonged"));
  player.Wait(4);
  EXPECT_THAT(player.Inbox(), ElementsAre("for this session", "prolonged"));

  player.ExpectError("Tried to remove a kinoa message that was not found in the inbox: unknown");
  player.Service().Push({"1", platform::LiveOpsCommand::Kind::RemovedInboxMessages, {"unknown", "prolonged"}});
  player.Wait(0.2f);
  EXPECT_THAT(player.Inbox(), ElementsAre("for this session"));
  EXPECT_THAT(Journalled(player, {"DeleteInboxMessage"}), IsEmpty());
}

TEST(LiveOpsInbox, CountsTheTimeForWhichTheComputerHasSlept) {
  LivePlayer player;
  player.Service().Deliver("second_wind");  // for 72 hours
  player.Wait(0.5f);
  player.Skip(71);
  player.Wait(2);
  const auto message = player.Get<IKinoaMessagesController>().InboxMessages().begin()->second;
  EXPECT_LT(message->ActiveTimer().Value(), platform::TimeSpan::FromHours(1));
  player.Skip(1);
  player.Wait(2);
  EXPECT_THAT(player.Inbox(), IsEmpty());
}

TEST(LiveOpsSettings, AreAppliedAndDeletedUnlessTheyMakeNoSense) {
  LivePlayer player;
  player.UntilTheBoardWaits();
  IInterstitialAdsContext& adverts = player.Get<IInterstitialAdsContext>();
  player.Service().Deliver("calmer_waters");
  player.Service().Samples().at("usual_goblin").Texts = {{"LootGoblinConfigURLKey", "/loot-goblin"}};
  player.Service().Deliver("usual_goblin");
  player.Wait(0.5f);
  adverts.ResetAndStartNewTimer();
  EXPECT_EQ(adverts.TimeUntilInterstitialAds().Value(), 3600);
  EXPECT_EQ(adverts.RemoveAdsGemAmount(), 300);
  EXPECT_THAT(player.Inbox(), IsEmpty());
  EXPECT_THAT(platform::PerApplication<platform::Preferences>().GetString("PlayerKey"), HasSubstr("/loot-goblin"));

  // There are two older templates, and only one of them still has an effect.
  for (const auto& [key, seconds] :
       {std::pair{"KinoaInterstitialAdsSet_4", "700"}, {"KinoaInterstitialAdsSetKey_2", "5"}}) {
    platform::LiveOpsMessage message = player.Service().Compose("calmer_waters");
    message.Data->TemplateKey = key;
    message.Data->Texts.Set("interstitialintervaltimeinsecondskey", {seconds});
    player.Service().Push({message});
    player.Wait(0.2f);
  }
  EXPECT_THAT(player.Inbox(), IsEmpty());

  player.ExpectError("Exception: A message has \"many\" where a number belongs");
  player.Service().Samples().at("calmer_waters").Texts = {{"interstitialintervaltimeinsecondskey", "60"},
                                                          {"removeInterstitialGemsAmountKey", "many"}};
  player.Service().Deliver("calmer_waters");
  player.Wait(0.5f);
  adverts.ResetAndStartNewTimer();
  EXPECT_EQ(adverts.TimeUntilInterstitialAds().Value(), 700);
  EXPECT_THAT(player.Inbox(), ElementsAre("calmer_waters"));

  // The correct message that follows is applied.
  player.Service().Samples().at("calmer_waters").Texts = {{"interstitialintervaltimeinsecondskey", "60"}};
  player.Service().Deliver("calmer_waters");
  player.Wait(0.5f);
  adverts.ResetAndStartNewTimer();
  EXPECT_EQ(adverts.TimeUntilInterstitialAds().Value(), 60);
  EXPECT_THAT(player.Inbox(), ElementsAre("calmer_waters"));
}

TEST(LiveOpsSettings, OfTheGoblinAreAppliedAlsoIfTheyCameWhileTheGameWasClosed) {
  LivePlayer player;
  player.Service().Samples().at("usual_goblin").Hours = 24;
  player.Service().Deliver("usual_goblin");
  player.Restart();
  player.UntilTheBoardWaits();
  player.Wait(0.5f);
  EXPECT_THAT(player.Inbox(), IsEmpty());
}

TEST(SampleMessages, ComeOnceEachAndNotBeforeTheirLevelAndDay) {
  LivePlayer player(Save().AtLevel(4));
  sandbox::SimulatedLiveOps& service = player.Service();
  const auto sample = [](int level, int day) {
    return sandbox::SampleMessage{.Template = "ReviveSpecialOfferKey", .FromLevel = level, .FromDay = day};
  };
  service.Samples() = {{"a", sample(5, 1)}, {"b", sample(2, 1)}, {"later", sample(6, 1)}, {"tomorrow", sample(1, 2)}};
  service.SendsSamples = true;
  const auto startARun = [&] {
    service.SendEvent({.Name = "new_game_started"}, std::nullopt);
    player.Wait(0.2f);
    return player.Inbox();
  };
  EXPECT_THAT(startARun(), ElementsAre("b"));
  EXPECT_THAT(startARun(), ElementsAre("b", "a"));
  EXPECT_THAT(startARun(), ElementsAre("b", "a"));
  player.Skip(24);
  EXPECT_THAT(startARun(), ElementsAre("b", "a", "tomorrow"));
}

}  // namespace
}  // namespace client
