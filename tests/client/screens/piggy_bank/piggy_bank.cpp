#include "client/state/shop/piggy_bank.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/shop_responses.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"
#include "tests/support/random_player.h"

namespace client {
namespace {

using platform::TimeSpan;
using Outcome = sandbox::SimulatedStore::Outcome;

struct PiggyBank : testing::Test {
  void Start(std::int32_t gems, TimeSpan left = TimeSpan::FromDays(2)) {
    Save save;
    save.AtLevel(4);
    save.Player().PremiumShopData.PiggyBank = {engine::PiggyBankInstance{gems}, save.Clock.Now + left};
    Player.emplace(save);
    GemsAtStart = Gems().Data().Value();
  }
  void OpenFromTheShop() {
    Player->Tap("Shop");
    Player->Tap("toChests");
    Player->Wait(1);
    if (!Player->CanTap("piggyBankButton")) Player->Drag({540, 600}, {540, 1000}, 1);  // it is below all the chests
    Player->Tap("piggyBankButton");
    Player->Until("Buy it");
  }
  ScenesController& Scenes() { return Player->Get<ScenesController>(); }
  VisualResource<std::int64_t>& Gems() { return Player->Get<PlayerDataController>().HardCurrency(); }

  std::optional<GamePlayer> Player;
  std::int64_t GemsAtStart = 0;
};

TEST(PiggyBankLooks, TheThresholdsGoBeforeTheLimit) {
  using enum PiggyBankAnimatorStateType;
  const PiggyBankClientConfiguration config;
  for (const auto& [collected, limit, look] : {std::tuple{1999, 5000, CantBuy},
                                               {2000, 5000, CanBuy},
                                               {2999, 5000, CanBuy},
                                               {3000, 5000, Fat},
                                               {4999, 5000, Fat},
                                               {5000, 5000, Full},
                                               {2600, 2500, CanBuy},
                                               {1500, 1500, CantBuy}})
    EXPECT_EQ(config.GetStateAccordingToCollectedCurrency(collected, limit), look) << collected << " of " << limit;
}

TEST_F(PiggyBank, ARunFillsItAndItGreetsTheNextOnceItIsForSale) {
  Save save;
  save.AtLevel(4).AfterStages(1).OutOfSpins();
  save.Player().PremiumShopData.PiggyBank.PiggyBankInstance = {395};
  save.Player().Progress.StatisticsTracker.GamesPlayed = 20;  // nothing new unlocks, because its popup would come first
  Player.emplace(save);
  robot::Autoplay(*Player).Until([&] { return Player->IsOpen("PiggyBankPopup"); });
  Player->Until("405");
  Player->Wait(0.5f);
  EXPECT_TRUE(Player->CanTap("payButton"));
  Player->Tap("close");

  Player->Restart();
  Player->Wait(1);
  EXPECT_FALSE(Player->IsOpen("PiggyBankPopup"));
}

TEST_F(PiggyBank, ItsGemsAreThePlayersOncePaidForAndShowWhenItBreaks) {
  Start(800);
  Player->Until("Buy it");
  Player->Wait(1.5f);
  EXPECT_TRUE(Player->Sees("$3.99"));
  Player->Get<sandbox::SimulatedStore>().Script = {Outcome::Cancel, Outcome::Buy};
  Player->Tap("payButton");
  Player->Wait(1);
  EXPECT_EQ(Gems().Data().Value(), GemsAtStart);

  Player->Tap("payButton");
  Player->Until("Break it!");
  Player->Wait(3);
  EXPECT_FALSE(Player->CanTap("close"));
  EXPECT_EQ(Gems().Data().Value(), GemsAtStart + 800);
  EXPECT_EQ(Gems().Visual().Value(), GemsAtStart);

  Player->Tap("Break it!");
  Player->UntilClosed("PiggyBankPopup");
  EXPECT_EQ(Gems().Visual().Value(), GemsAtStart + 800);
  Player->Tap("Shop");
  Player->Tap("toChests");
  Player->Wait(1);
  EXPECT_FALSE(Player->Sees("Piggy Bank"));
}

TEST_F(PiggyBank, APaymentThatOutlastsThePopupIsStillRewarded) {
  Start(500);
  Player->Tap("payButton");
  Player->Until("simulated purchase");
  Finish(*Player, Scenes().UnloadScene("PiggyBankPopup"));
  Player->Tap("Buy");
  Player->Until([&] { return Gems().Visual().Value() == GemsAtStart + 500; }, "the gems have come");
}

TEST_F(PiggyBank, ItIsNotForSaleWhileItHoldsTooLittle) {
  Start(399);
  OpenFromTheShop();
  Player->Wait(1.5f);
  EXPECT_FALSE(Player->CanTap("payButton"));
}

TEST_F(PiggyBank, NorOnceItHasExpired) {
  // The save's clock is a minute behind the game's, so the piggy bank expires 15 seconds after the start.
  Start(400, TimeSpan::FromSeconds(75));
  OpenFromTheShop();
  Player->Wait(1.5f);
  EXPECT_TRUE(Player->CanTap("payButton"));
  Player->Until("This one is gone.");
  EXPECT_FALSE(Player->CanTap("payButton"));
}

TEST_F(PiggyBank, ItFloatsInTheLobbyForAsLongAsItRuns) {
  Start(100, TimeSpan::FromSeconds(75));
  Finish(*Player, Scenes().Show(SceneConsts::Lobby));
  Player->Tap("floatingPiggyBank");
  Player->Tap("close");
  Player->Until([&] { return Player->CanTap("floatingPiggyBank"); }, "the popup has gone");
  Player->Until([&] { return !Player->CanTap("floatingPiggyBank"); }, "it has expired");
}

TEST_F(PiggyBank, ItIsATapAwayFromTheHeroes) {
  Start(100);
  Player->Tap("heroesTab");
  Player->Wait(1);
  Player->Tap("floatingPiggyBank");
  Player->Until("Buy it");
}

TEST_F(PiggyBank, ItShowsItselfOnceForEachThresholdOfEachBank) {
  Start(100);
  const platform::DateTime tomorrow = Player->Get<ClientTimeProvider>().GetCurrentUtcDateTime().AddDays(1);
  PiggyBankClientData& bank = Player->Get<PiggyBankClientData>();
  const auto greets = [&](std::optional<std::int32_t> gems) {
    engine::PlayerDTO answer;
    if (gems) answer.PremiumShopDTO.PiggyBank = {*gems, 800, tomorrow};
    bank.OnNewPlayer(answer);
    const bool isShown = static_cast<bool>(
        PiggyBankLoginAutoShowNotification::CreateNotificationIfNeeded(bank, *PiggyBankClientConfiguration::Load()));
    if (isShown) PiggyBankLastKnown::Save(*gems, tomorrow);
    return isShown;
  };
  // The thresholds lie at 400 and 640.
  const std::pair<std::optional<std::int32_t>, bool> entrances[] = {
      {400, false}, {480, true}, {640, false}, {720, true}, {800, false}, {500, true}, {{}, false}, {500, true}};
  for (const auto& [gems, isShown] : entrances) EXPECT_EQ(greets(gems), isShown) << gems.value_or(-1);
}

TEST_F(PiggyBank, ItFillsFromWhatWasLastSeenInTheSameBank) {
  Start(100);
  const char* const key = "PiggyBankLastKnownExpirationTimePlayerPrefs";
  const auto expiry = platform::DateTime::Utc(2027, 1, 5);
  const auto seenIn = [&](int secondsLater, platform::DateTime now) {
    return PiggyBankLastKnown::CollectedCurrencyOf(engine::PiggyBankDto{500, 800, expiry.AddSeconds(secondsLater)},
                                                   now);
  };
  PiggyBankLastKnown::Save(300, expiry);
  EXPECT_EQ(PlayerPrefUtil::GetText(key), "5251033058427387904");
  EXPECT_EQ(seenIn(10, expiry), 300);
  EXPECT_EQ(seenIn(11, expiry), 0);
  EXPECT_EQ(seenIn(0, expiry.AddSeconds(1)), 0);
  PlayerPrefUtil::SetText(OfPlayer(key), "soon", /*save=*/false);
  EXPECT_EQ(seenIn(0, expiry), 0);
}

}  // namespace
}  // namespace client
