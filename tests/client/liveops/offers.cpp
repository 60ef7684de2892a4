#include "client/contracts/run/run_notifications.h"
#include "client/integration/mirrors/game_data.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "engine/dto/player_dto.h"
#include "platform/core/log.h"
#include "platform/drawing/picture.h"
#include "platform/text/localization.h"
#include "platform/web/web_client.h"
#include "sandbox/services/simulated_adverts.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/liveops/live_player.h"

namespace client {
namespace {

using platform::LiveOpsMessage;
using platform::MessageButton;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using StoreOutcome = sandbox::SimulatedStore::Outcome;
using AdvertOutcome = sandbox::SimulatedAdverts::Outcome;

std::int64_t ChestsOwned(const LivePlayer& player) {
  std::int64_t count = 0;
  for (const auto& entry : player.Get<PlayerDataController>().PremiumShopDto().Value()->ChestAmountByType)
    count += entry.second;
  return count;
}

TEST(LiveOffer, AGiftIsGivenOnceAlsoToWhoeverClosesIt) {
  LivePlayer player(Save().WithGems(100));
  for (const char* const button : {"mainButton", "close"}) {
    const std::int64_t before = player.Gems();
    player.Service().Deliver("ferrymans_gift");
    player.BeGreeted();
    player.Tap(button);
    player.Until("Rewards");
    EXPECT_EQ(player.Gems(), before);
    player.UntilTheBoardWaits();
    player.Wait(1);
    EXPECT_EQ(player.Gems(), before + 25);
  }
  player.Restart();
  player.Wait(0.5f);
  EXPECT_THAT(player.Inbox(), IsEmpty());
}

TEST(LiveOffer, AGiftIsGivenAlsoWithoutItsPicture) {
  LivePlayer player;
  const std::int64_t gems = player.Gems();
  player.ExpectError("GenericCrashlyticsException: Unable to download");
  LiveOpsMessage gift = player.Service().Compose("ferrymans_gift");
  gift.Data->Images.Find("MainImage")->Content += ".gone";
  player.Service().Push({gift});
  player.BeGreeted();
  player.Tap("mainButton");
  player.UntilTheBoardWaits();
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems + 25);
}

TEST(LiveOffer, AGiftThatComesTwiceIsGivenOnceAndOneThatIsTakenBackNotAtAll) {
  LivePlayer player;
  player.UntilTheBoardWaits();
  const std::int64_t gems = player.Gems();
  const LiveOpsMessage gift = player.Service().Compose("ferrymans_gift");
  player.Service().Push({gift, gift});
  player.BeGreeted();
  player.Tap("mainButton");
  player.Play(0);
  EXPECT_EQ(player.Gems(), gems + 25);
  player.Service().Push({gift});
  player.BeGreeted();
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("spin"));

  const auto recall = [&](const LiveOpsMessage& message) {
    player.Service().Push(
        platform::LiveOpsCommand{"recall", platform::LiveOpsCommand::Kind::RemovedInboxMessages, {message.Uuid}});
  };
  const LiveOpsMessage recalled = player.Service().Compose("ferrymans_gift");
  platform::Hold celebration = player.Get<IInGameNotificationCoordinator>().BlockImmediateNotifications();
  player.Service().Push({recalled});
  player.Wait(0.5f);
  recall(recalled);
  celebration.Dispose();
  player.UntilTheBoardWaits();
  // This message is recalled while it is still loading.
  const LiveOpsMessage revoked = player.Service().Compose("ferrymans_gift");
  player.ExpectError("Tried to remove a kinoa message that was not found in the inbox: " + revoked.Uuid);
  player.Service().Push({revoked});
  recall(revoked);
  player.BeGreeted();
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("spin"));
  EXPECT_EQ(player.Gems(), gems + 25);
}

TEST(LiveOffer, OneThatIsDeclinedStaysInTheInboxButDoesNotComeUpAgain) {
  LivePlayer player;
  player.Service().Deliver("abbots_hoard");
  player.BeGreeted();
  player.Until("$19.99");
  EXPECT_TRUE(player.Sees("$9.99") && player.Sees("−50%") && player.Sees("5:59"));
  player.Tap("close");
  player.UntilTheBoardWaits();
  EXPECT_THAT(EventsSent(player, "offers_exposure"), ElementsAre(HasSubstr("BoughtUsingIAP=0")));

  player.Restart();
  player.Until([&] { return !player.Inbox().empty(); }, "it has been fetched");
  player.BeGreeted();
  player.Wait(0.5f);
  EXPECT_FALSE(player.CanTap("mainButton"));
}

TEST(LiveOffer, IsGrantedOnlyByThePaymentForItsOwnProduct) {
  LivePlayer player;
  sandbox::SimulatedStore& store = player.Get<sandbox::SimulatedStore>();
  const std::int64_t gems = player.Gems(), chests = ChestsOwned(player);
  store.Script = {StoreOutcome::Cancel, StoreOutcome::Silence};
  player.Service().Deliver("abbots_hoard");
  player.BeGreeted();
  player.Tap("mainButton");
  player.Wait(1);
  EXPECT_EQ(player.Gems(), gems);

  player.Tap("mainButton");
  player.Wait(1);
  store.Deliver("com.tarnzel.quillmere.pouch_of_gems", "paid long ago");
  player.Wait(1);
  EXPECT_EQ(ChestsOwned(player), chests);
  const std::int64_t withThePouch = player.Get<PlayerDataController>().HardCurrency().Data().Value();
  EXPECT_GT(withThePouch, gems);

  for (int twice = 0; twice < 2; ++twice) store.Deliver("com.tarnzel.quillmere.abbots_hoard", "late");
  player.UntilTheBoardWaits();
  player.Wait(1);
  EXPECT_EQ(player.Gems(), withThePouch + 300);
  EXPECT_EQ(ChestsOwned(player), chests + 2);
  EXPECT_THAT(player.Inbox(), IsEmpty());
  EXPECT_THAT(EventsSent(player, "offers_exposure"), ElementsAre(HasSubstr("TransactionId='late'")));
}

TEST(LiveOffer, NeedsItsAdvertToBeThereAndToBeWatched) {
  LivePlayer player;
  player.UntilTheBoardWaits();
  sandbox::SimulatedAdverts& adverts = player.Get<sandbox::SimulatedAdverts>();
  const std::int64_t chests = ChestsOwned(player);
  adverts.HasFill = false;
  player.Service().Deliver("herons_catch");
  player.BeGreeted();
  player.Wait(0.5f);
  EXPECT_FALSE(player.CanTap("mainButton"));

  adverts.HasFill = true;
  adverts.Script = {AdvertOutcome::Fail, AdvertOutcome::Watch};
  player.ExpectError("GenericCrashlyticsException: Showing ad");
  player.Service().Deliver("herons_catch");
  player.BeGreeted();
  player.Tap("mainButton");
  player.Wait(1);
  EXPECT_EQ(ChestsOwned(player), chests);
  player.Tap("mainButton");
  player.UntilTheBoardWaits();
  EXPECT_EQ(ChestsOwned(player), chests + 1);
}

TEST(LiveOffer, ALinkIsOpenedAndPromisesNothing) {
  LivePlayer player;
  platform::TheLocalization().SetLanguage("Spanish");
  player.Service().Samples().at("fen_gazette").Buttons.Find("main_cta")->Gives = {{"HardCurrency", 777}};
  player.Service().Deliver("fen_gazette");
  player.BeGreeted();
  player.Until("La Gaceta del Pantano");
  EXPECT_FALSE(player.Sees("777"));
  player.Tap("mainButton");
  player.Tap("Back to the game");
  player.Wait(0.6f);
  EXPECT_TRUE(player.CanTap("spin"));
  EXPECT_THAT(Journalled(player, {R"("call":"Open")"}), ElementsAre(HasSubstr("https://gazette")));
}

TEST(LiveOffer, AFaultyMessageIsPassedOverWithALineInTheLog) {
  struct Case {
    const char* Sample;
    const char* Logged;
    void (*Spoil)(LiveOpsMessage&);
  };
  static constexpr auto buttonOf = [](LiveOpsMessage& message) -> MessageButton& {
    return *message.Data->Buttons.Find(message.Data->Buttons.begin()->first);
  };
  using M = LiveOpsMessage&;
  const Case cases[] = {
      {"ferrymans_gift", "has no MainButton", [](M m) { m.Data->Buttons.Clear(); }},
      {"ferrymans_gift", "has no ButtonImage", [](M m) { m.Data->Images.Remove("ButtonImage"); }},
      {"lantern_night", "has no backgorund_img", [](M m) { m.Data->Images.Remove("backgorund_img"); }},
      {"ferrymans_gift", "image type: Text",
       [](M m) { m.Data->Images.Find("MainImage")->ContentKind = platform::MessageImage::Kind::Text; }},
      {"herons_catch", "Unable to download", [](M m) { m.Data->Images.Find("MainImage")->Content += ".gone"; }},
      {"herons_catch", "Unable to download",
       [](M m) { m.Data->Images.Find("MainImage")->Content = "file:///etc/passwd"; }},
      {"fen_gazette", "has no link of http", [](M m) { buttonOf(m).Link = "file:///bin/sh"; }},
      {"fen_gazette", "has no link of http", [](M m) { buttonOf(m).Link = "javascript:open('https://a.b')"; }},
      {"abbots_hoard", "has no product", [](M m) { buttonOf(m).Packages->ProductId = "unheard.of"; }},
      {"ferrymans_gift", "gives HardCurrency twice", [](M m) { buttonOf(m).Resources.push_back({"HardCurrency", 1}); }},
      {"ferrymans_gift", "Unable to find removal action", [](M m) { m.Data->TemplateKey = "OneButtonOneImage_9"; }},
      {"lantern_night", "different language", [](M m) { m.Filters.Set("Language code", "ja"); }},
      {"spare_marks", "where a number belongs", [](M m) { m.Data->Texts.Set("mrstamount", {"99999999999"}); }},
      {"illuminators_offer", "where the id of a pack", [](M m) { m.Data->Texts.Set("boosterid", {"3"}); }},
  };
  LivePlayer player;
  player.UntilTheBoardWaits();
  for (const char* const kind : {"GenericCrashlyticsException: ", "Exception: ", "Template key"})
    player.ExpectError(kind);
  std::vector<std::string> errors;
  const platform::LogListener listener([&](const platform::LogEntry& entry) {
    if (entry.IsError()) errors.push_back(entry.Text);
  });
  for (const Case& faulty : cases) {
    SCOPED_TRACE(std::string(faulty.Sample) + ": " + faulty.Logged);
    LiveOpsMessage message = player.Service().Compose(faulty.Sample);
    faulty.Spoil(message);
    player.Service().Push({message});
    player.BeGreeted();
    player.Wait(0.2f);
    EXPECT_THAT(std::exchange(errors, {}), testing::Contains(HasSubstr(faulty.Logged)));
    ASSERT_TRUE(player.CanTap("spin"));
  }

  // A faulty message doesn't keep a sound one from opening that comes with it.
  LiveOpsMessage faulty = player.Service().Compose("ferrymans_gift");
  faulty.Data->Buttons.Clear();
  player.Service().Push({faulty, player.Service().Compose("lantern_night")});
  player.BeGreeted();
  player.Until("Lantern Night");
}

TEST(OfferInARun, MarksAreGivenForAnAdvertAndNotWithoutOne) {
  LivePlayer player;
  player.UntilTheBoardWaits();
  const auto marks = [&] { return player.Get<GameDataController>().MidRunShopCurrency().Visual().Value(); };
  const auto before = marks();
  for (const char* const button : {"close", "mainButton"}) {
    EXPECT_EQ(marks(), before);
    player.Get<sandbox::SimulatedAdverts>().Script = {AdvertOutcome::Watch};
    player.Service().Deliver("spare_marks");
    player.Wait(0.5f);
    player.PlayUntilAnOffer();
    player.Tap(button);
    player.Wait(1);
    player.Play(0);
  }
  player.Wait(2);
  EXPECT_EQ(marks(), before + 8);
}

TEST(OfferInARun, ThatCameWhileTheGameWasClosedIsMade) {
  for (const char* const offer : {"spare_marks", "illuminators_offer"}) {
    LivePlayer player;
    player.Service().Deliver(offer);
    player.Restart();
    player.PlayUntilAnOffer();
  }
}

TEST(OfferInARun, ThatComesWhenTheRunIsOverIsMadeInTheNextOne) {
  LivePlayer player(Save().OutOfSpins());
  player.Service().Deliver("spare_marks");
  player.Wait(0.5f);
  player.PlayUntilAnOffer();
}

TEST(OfferInARun, LeavesTheTutorialAlone) {
  GamePlayer player(GamePlayer::WithTutorial{});
  auto& service = player.Get<sandbox::SimulatedLiveOps>();
  player.Until([&] { return service.HasSession(); }, "live operations have a session");
  service.Deliver("spare_marks");
  player.Play(5);
  EXPECT_EQ(player.Get<IKinoaMessagesController>().InboxMessages().Count(), 1) << "it waits for the next run";
}

TEST(OfferInARun, MarksThatWereWatchedForComeAlsoIfTheGameIsClosedOnThem) {
  LivePlayer player;
  player.UntilTheBoardWaits();
  const auto marks = [&] { return player.Get<GameDataController>().MidRunShopCurrency().Data().Value(); };
  const auto before = marks();
  player.Get<sandbox::SimulatedAdverts>().Script = {AdvertOutcome::Watch};
  player.Service().Deliver("spare_marks");
  player.Wait(0.5f);
  player.PlayUntilAnOffer();
  player.Tap("mainButton");
  player.Until("Rewards");
  player.Restart();
  player.Play(0);
  player.Until([&] { return marks() == before + 8; }, "they have come");
  player.Restart();
  player.Play(0);
  EXPECT_EQ(marks(), before + 8);
}

TEST(OfferInARun, APackThatIsPaidForCannotBeBackedOutOf) {
  LivePlayer player;
  player.UntilTheBoardWaits();
  player.Get<sandbox::SimulatedStore>().Script = {StoreOutcome::Buy};
  player.Service().Deliver("illuminators_offer");
  player.Wait(0.5f);
  player.PlayUntilAnOffer();
  player.Tap("$0.99");
  player.Until([&] { return player.CanTap("entity_tile"); }, "the symbols are offered");
  EXPECT_FALSE(player.CanTap("close"));
  player.Play(0);
  EXPECT_THAT(EventsSent(player, "booster_pack_from_kinoa"), ElementsAre(HasSubstr("21c68e35")));
}

TEST(OfferInARun, IsSkippedAfterARestart) {
  LivePlayer player;
  player.UntilTheBoardWaits();
  player.Service().Deliver("illuminators_offer");
  player.Service().Deliver("spare_marks");
  player.Wait(0.5f);
  player.PlayUntilAnOffer();
  player.Restart();
  player.Play(2);
  EXPECT_THAT(EventsSent(player, "offers_exposure"), testing::SizeIs(1));
}

TEST(ReviveOffer, IsBoughtOnceWithItsGemsGivenOnce) {
  LivePlayer player(Save().OutOfSpins());
  player.Service().Deliver("second_wind");
  player.Wait(0.5f);
  player.Restart();
  const std::int64_t gems = player.Gems();
  player.Get<sandbox::SimulatedStore>().Script = {StoreOutcome::Buy};
  player.Tap("$1.99");
  player.Until("Rewards");
  player.Play(0);
  player.Wait(1);
  EXPECT_EQ(player.Get<GameDataController>().RemainingSpins().Value(), 5);
  EXPECT_EQ(player.Gems(), gems + 50);
  EXPECT_THAT(player.Inbox(), IsEmpty());
}

TEST(ReviveOffer, IsMadeAlsoBehindAFaultyOne) {
  LivePlayer player(Save().Since(14).Then([](Save& save) {
    save.Game().StageData.Balance = -1'000'000;
    save.Game().StageData.RemainingStageSpins = 1;
  }));
  player.UntilTheBoardWaits();
  LiveOpsMessage faulty = player.Service().Compose("second_wind");
  faulty.Data->Buttons.Clear();
  player.Service().Push({faulty, player.Service().Compose("second_wind")});
  player.ExpectError("Exception: missing key ReviveOfferButtonKey");
  player.Tap("spin");
  player.Until("$1.99");
}

TEST(SampleMessages, HaveTheirPicturesProductsAndRewardsInBothLanguages) {
  LivePlayer player;
  for (const auto& [name, sample] : player.Service().Samples()) {
    SCOPED_TRACE(name);
    for (const auto& [language, words] : sample.Words) EXPECT_EQ(words.Count(), sample.Words.At("es").Count());
    // Loading logs an error for everything that is missing, and the robot fails at errors.
    const auto message = platform::Make<KinoaMessageWrapper>(player.Service().Compose(name), true);
    Finish(player, message->Load(player.Get<platform::IWebClient>(), player.Get<IAPManager>()));
    for (const auto& [key, button] : message->Message.Data->Buttons)
      KinoaRewardsModel::Create(player.Get<ShopContext>().ShopOrderedPurchasableChestModels(), {{}, message->Message},
                                button.Resources);
  }
}

}  // namespace
}  // namespace client
