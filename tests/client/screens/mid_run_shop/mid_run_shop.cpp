/*
 * Checks the shop that opens in the middle of a run: buying, rerolling, upgrades, booster packs,
 * discounts, adverts and the display of its currency. ShopSave prepares a run that is already
 * waiting in the shop, Stocking swaps in a known pack, and OpenStall starts the client and lifts
 * the blind. The tests then tap as a player would and compare marks, gems, symbols and sent
 * events. The engine holds the balance while the client shows its own visual value, which may lag
 * behind, and several tests depend on that difference. The last tests cover boosters and the
 * currency counter outside the shop.
 */
#include "client/contracts/screens/boost_sequence.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/shop_currency/gain_display.h"
#include "client/screens/mid_run_shop/price.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/game_config.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"
#include "engine/model/run/modules.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/hasty_finger.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/tiles.h"

namespace client {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A run with Heron and Pebble that stands in the shop with exact balances. Gems the save already
// has are consumed before the wanted number is added, so 0 really means none. The shop state is
// queued and then progressed to, because Stocking edits the state the engine is currently
// awaiting.
struct ShopSave : BoardSave {
  ShopSave(std::int32_t marks, std::int64_t gems) : BoardSave({"Heron", "Pebble"}, {3, 3}) {
    const auto hard = engine::MetaGameResourceType::HardCurrency;
    Player().Resources.TryToConsume(hard, Player().Resources.GetValueByType(hard));
    WithGems(gems);
    Game().Inventory.InGameCurrencyAmount = marks;
    Get<engine::InGameShopService>().SetInGameShopInputState(Context(), 0, 0, 0);
    Game().InputQueue.TryProgressToNextState();
  }

  // Puts a pack of the given type into the first booster offer at an original price of 30. Modules
  // that change prices must be in the game before this call, since the prices are worked out again
  // here.
  ShopSave& Stocking(engine::BoosterPackType type, std::optional<std::int32_t> boosts = {}) {
    engine::InGameShopInputState& shop = *Awaited<engine::InGameShopInputState>();
    const auto offer = shop.BoosterPacks.at(0).As<engine::InGameBoosterPackShopOffer>();
    for (const auto& pack : Content.BoosterPacks) {
      // Without a wanted amount the pack's own amount is compared with itself, so the type alone
      // decides. The loop does not stop at a match, so the last fitting pack is the one offered.
      if (pack->Type == type && pack->BoostAmount == boosts.value_or(pack->BoostAmount))
        offer->BoosterPackId = pack->Id;
    }
    offer->Price.InGameShopCurrencyOriginalPrice = 30;
    // Only the original price was set above; this derives what the player pays, for example 15
    // from 30 under a 0.5 discount.
    Get<engine::InGameShopService>().RegeneratePrices(Context(), shop);
    return *this;
  }
};

// Reads the visual value, the one on display, which can trail the real balance until an animation
// or a popup has finished.
std::int64_t MarksOf(const GamePlayer& player) {
  return player.Get<GameDataController>().MidRunShopCurrency().Visual().Value();
}

// Reads the data value, unlike MarksOf, so it does not wait for the display to catch up.
std::int64_t GemsOf(const GamePlayer& player) {
  return player.Get<PlayerDataController>().HardCurrency().Data().Value();
}

// Returns texts like "Heron+ boosted".
std::vector<std::string> SymbolsOf(const GamePlayer& player) {
  std::vector<std::string> symbols;
  for (const auto& [id, symbol] : player.Get<SpinContext>().Symbols()) {
    symbols.push_back(symbol->Asset.NonLocalizedName() + (symbol->IsUpgraded ? "+" : "") +
                      (symbol->BoosterId ? " boosted" : ""));
  }
  return symbols;
}

// A player in the run's shop, after its blind has gone up.
struct OpenStall : GamePlayer {
  explicit OpenStall(Save& save) : GamePlayer(save) { Open(); }
  // Lets a test pass a temporary save. Inside the constructor the named parameter is an lvalue, so
  // this delegates to the overload above and not to itself.
  explicit OpenStall(Save&& save) : OpenStall(save) {}
  void Open() {
    Tap("tapToContinueButton");
    Until([&] { return CanTap("exitShopButton"); }, "it has opened");
  }
  // The blind is down again after a restart, so the shop has to be opened anew before anything can
  // be tapped.
  void Restart() {
    GamePlayer::Restart();
    Open();
  }
};

// Only taps; it does not wait for a result, so it serves purchases that succeed, are refused or
// lead on to a choice.
void Buy(GamePlayer& player, const std::string& slot) {
  player.Tap(slot);
  player.Tap("confirmButton");
}

void UntilTheShopIsBack(GamePlayer& player) {
  // The exit button may still be tappable just after the last tap, and then the condition below
  // would hold too early.
  player.Wait(0.5f);
  player.Until([&] { return player.CanTap("exitShopButton"); }, "the shop can be left");
}

TEST(MidRunShop, SellsASymbolOnceAndLetsTheRunGoOn) {
  OpenStall player{ShopSave(200, 0)};
  // Backing out of the confirmation must cost nothing, hence the unchanged 200 before the real
  // purchase.
  player.Tap("symbol2");
  player.Tap("close");
  UntilTheShopIsBack(player);
  EXPECT_EQ(MarksOf(player), 200);

  Buy(player, "symbol2");
  player.Until("Sold");
  // Heron, Pebble and the one just bought.
  EXPECT_EQ(SymbolsOf(player).size(), 3);
  // The price reported must equal the marks that have left the display, and exactly one event may
  // be sent.
  EXPECT_THAT(EventsSent(player, "mdrs_buy"),
              ElementsAre(HasSubstr("MidRunShopTokenPrice=" + std::to_string(200 - MarksOf(player)))));
  EXPECT_FALSE(player.CanTap("symbol2"));

  player.Restart();
  player.Until("Sold");
  player.Tap("Move on");
  player.Play(0);
}

TEST(MidRunShop, OpensAtATapAndSellsNothingBehindItsBlind) {
  GamePlayer player{ShopSave(200, 0)};
  player.Until([&] { return player.CanTap("tapToContinueButton"); }, "it has come");
  // The long wait shows that the blind does not lift by itself.
  player.Wait(5);
  EXPECT_FALSE(player.CanTap("symbol1"));
  player.Tap({540, 300});
  player.Until([&] { return player.CanTap("symbol1"); }, "it has opened");
}

TEST(MidRunShop, GemsMakeUpForMissingMarksAndTheStoreForMissingGems) {
  // Two marks do not cover the price and there are no gems, so confirming leads on to a gem
  // purchase. The two marks are used up as well, which leaves 0.
  OpenStall player{ShopSave(2, 0).Since(14)};
  player.Tap("symbol1");
  player.Tap("confirmButton");
  player.Tap("Buy");
  player.Until("Sold");
  EXPECT_EQ(MarksOf(player), 0);

  const std::int64_t gems = GemsOf(player);
  player.Tap("rerollButton");
  // With no marks left the reroll is paid in gems alone. Both signs are awaited together, as the
  // balance and the shelves need not change in the same frame.
  player.Until([&] { return GemsOf(player) < gems && !player.Sees("Sold"); }, "the shelves are full again");
}

TEST(MidRunShop, APriceNamesOnlyWhatIsToBePaid) {
  // The values are the full price, the part paid in marks and the part paid in gems. A part of
  // zero is left out of the text, so 30, 0, 15 names gems only.
  const MidRunShopPrice affordable{30, 30}, mixed{30, 12, 9}, inGems{30, 0, 15};
  EXPECT_EQ(affordable.ToText(), "30<style=MRST>");
  EXPECT_EQ(mixed.ToText(), "12<style=MRST>+9<style=gemIcon>");
  EXPECT_EQ(inGems.ToText(), "15<style=gemIcon>");
}

TEST(MidRunShop, AHastyTapWhereSpinWasSpendsNothing) {
  GamePlayer player{ShopSave(200, 100)};
  player.Until([&] { return player.CanTap("tapToContinueButton"); }, "it has come");
  TapWhereSpinWas(player);
  EXPECT_EQ(MarksOf(player), 200);
}

TEST(MidRunShop, ADiscountIsShownAndTakenOff) {
  ShopSave save(200, 0);
  const auto discount = platform::Make<engine::InGameShopPriceDiscountModule>();
  discount->AddDiscount(engine::SourceType::ConsecutiveLogins, 0.5f);
  // Must come before Stocking, whose price calculation is where the discount takes effect.
  save.Game().GameModuleProvider.Add(discount, save.Debug);
  OpenStall player(save.Stocking(engine::BoosterPackType::Random));
  const auto isStruckOut = [] { return platform::Node::World().Find("pack")->Find("original")->IsActive(); };
  EXPECT_TRUE(isStruckOut()) << "only the streak's first discount is introduced";
  player.Until("New wares 2");  // half of 5, rounded down
  player.Tap("pack");
  player.Until("Full price");
  player.Tap("confirmButton");
  // Opening the pack takes further taps, which the robot makes until the shop can be left.
  robot::Autoplay(player).Until([&] { return player.CanTap("exitShopButton"); });
  // The pack's 30 is halved to 15, and 200 - 15 = 185.
  EXPECT_EQ(MarksOf(player), 185);
}

TEST(MidRunShop, AdvertsPayMarksUntilTheShopAllowsNoMore) {
  ShopSave save(10, 0);
  const engine::InGameShopConfig& shop = *save.Content.GameConfig->InGameShopConfig;
  OpenStall player{save};
  using Outcome = sandbox::SimulatedAdverts::Outcome;
  player.Get<sandbox::SimulatedAdverts>().Script = {Outcome::Watch, Outcome::Watch};
  std::int64_t marks = MarksOf(player);
  // The reward is looked up by the number of adverts watched so far, and an empty result ends the
  // loop. Each payment is awaited before the next tap, so the expected sum and the display stay in
  // step.
  for (std::int32_t watched = 0; const auto pay = shop.GetInGameCurrencyRewardAmountFromRv(watched); ++watched) {
    marks += *pay;
    player.Tap("advert");
    player.Until([&] { return MarksOf(player) == marks; }, "the advert has paid");
  }
  UntilTheShopIsBack(player);
  EXPECT_FALSE(player.CanTap("advert"));
}

TEST(MidRunShop, AnUpgradeIsPaidForOnlyWhenItsSymbolIsChosen) {
  OpenStall player{ShopSave(70, 0)};
  player.Tap("upgrade");
  player.Tap("close");
  UntilTheShopIsBack(player);
  // Closing the choice of symbol without choosing leaves the marks alone.
  EXPECT_EQ(MarksOf(player), 70);

  Buy(player, "upgrade");
  TapTile(player, "Heron");
  player.Tap("confirm");
  player.Until("Heron+");
  EXPECT_EQ(MarksOf(player), 70) << "the stall follows once the upgrade has been seen";
  player.Wait(5);
  player.Tap("close");
  UntilTheShopIsBack(player);
  // The upgrade costs 25, so 70 becomes 45, but the display shows it only after the popup has been
  // closed.
  EXPECT_EQ(MarksOf(player), 45);
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron+", "Pebble"));
}

TEST(MidRunShop, WhatTheEngineRefusesGivesNothingAndLeavesTheShopOpen) {
  OpenStall player{ShopSave(200, 0).Stocking(engine::BoosterPackType::Random)};
  // Empties the engine's balance behind the client's back. The client still believes in 200 marks
  // and sends the purchases, which the engine then turns down.
  player.Get<EngineHost>().Store().GetCurrentlyActiveGame()->Inventory.InGameCurrencyAmount = 0;
  // Has to be announced before the first refused purchase, as the refusals report this error.
  player.ExpectError("GenericCrashlyticsException");
  for (const char* const slot : {"symbol1", "pack"}) {
    Buy(player, slot);
    UntilTheShopIsBack(player);
  }
  player.Tap("rerollButton");
  Buy(player, "upgrade");
  TapTile(player, "Heron");
  player.Tap("confirm");
  UntilTheShopIsBack(player);
  // No new symbol, no upgrade and no boost may remain from the refused attempts.
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron", "Pebble"));
  EXPECT_THAT(EventsSent(player, "mdrs_buy"), testing::IsEmpty());
  player.Play(0);
}

TEST(MidRunShop, APackIsPaidForOnlyWhenItsSymbolsAreChosen) {
  // The player chooses the symbols of this kind of pack, so it can still be given up after the
  // purchase was confirmed.
  OpenStall player{ShopSave(200, 0).Stocking(engine::BoosterPackType::PlayerSelect, 2)};
  Buy(player, "pack");
  player.Tap("close");
  UntilTheShopIsBack(player);
  EXPECT_EQ(MarksOf(player), 200);

  Buy(player, "pack");
  TapTile(player, "Pebble");
  player.Tap("confirm");
  robot::Autoplay(player).Until([&] { return player.CanTap("exitShopButton"); });
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron", "Pebble boosted"));
  // The pack was opened twice but paid once: 200 - 30 = 170, with a single event to match.
  EXPECT_EQ(MarksOf(player), 170);
  EXPECT_EQ(EventsSent(player, "mdrs_buy").size(), 1);
}

TEST(MidRunShop, ARandomPackShowsEachBoostedSymbolUntilThePlayerClosesIt) {
  OpenStall player{ShopSave(200, 0).Stocking(engine::BoosterPackType::Random)};
  Buy(player, "pack");
  for (int symbols = 0; symbols < 2; ++symbols) {
    player.UntilOpen("EntityInfoPopup");
    // Waiting shows that the popup stays until it is closed by hand.
    player.Wait(5);
    player.Tap("close");
    // Without this the next round could take the same popup for the second symbol's.
    player.UntilClosed("EntityInfoPopup");
  }
  UntilTheShopIsBack(player);
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron boosted", "Pebble boosted"));
}

TEST(MidRunShop, APackThatWasBeingOpenedAsTheGameClosedIsHadAndPaidOnce) {
  OpenStall player{ShopSave(200, 0).Stocking(engine::BoosterPackType::Random)};
  Buy(player, "pack");
  player.Tap("skipButton");
  // The game is restarted with the opening cut short, so the result must come from what was saved.
  player.Restart();
  player.Until("Sold");
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron boosted", "Pebble boosted"));
  // One payment of 30; a second one after the restart would leave 140.
  EXPECT_EQ(MarksOf(player), 170);
}

// A race may end while the player is choosing.
TEST(MidRunShop, TheRunMayGoDuringAPurchase) {
  OpenStall player{ShopSave(200, 0).Stocking(engine::BoosterPackType::PlayerSelect, 2)};
  Buy(player, "pack");
  TapTile(player, "Pebble");
  player.UntilOpen("EntityInfoPopup");
  // The task is kept and polled, because unloading has to finish although a purchase still has its
  // popup open.
  const platform::Task<> unloaded = player.Get<ScenesController>().UnloadGame();
  player.Until([&] { return unloaded.IsCompleted(); }, "the run has gone");
}

TEST(MidRunShop, FollowsAStageThatHasPaidItsMarks) {
  Save save;
  save.AtLevel(6);
  // Ends the save's current run, so that a fresh one can be started with the chosen hero.
  save(save.Api.EndGame({}));
  save.StartRun(engine::HeroType::StartingHero);
  GamePlayer player(save.AfterStages(1).WithTheStagePaid());
  robot::Autoplay(player).Until([&] { return player.IsOpen("MidRunShop"); });
  EXPECT_GT(MarksOf(player), 0);
  // Once the shop is open the displayed marks must have caught up with the real balance.
  EXPECT_EQ(MarksOf(player), player.Get<GameDataController>().MidRunShopCurrency().Data().Value());
  player.Play(0);
}

TEST(Boosters, AreGivenToTheSymbolsThatTheEngineOrThePlayerHasChosen) {
  for (const bool isRandom : {true, false}) {
    BoardSave save({"Heron"}, {3, 3});
    auto& boost = save.WaitFor<engine::BoostSymbolInstancesInputState>();
    boost.AmountToBoost = 1;
    boost.BoosterIds = {save.Content.EntityBoosters.at(0)->Id};
    const engine::InstanceId pebble = save.Own("Pebble");
    // Filling this in means the engine has already chosen; left empty, the choice falls to the
    // player, who taps the tile further down.
    if (isRandom) boost.BoostRandomSymbols = {pebble};
    GamePlayer player(save);
    if (!isRandom) TapTile(player, "Pebble");
    player.Play(0);
    EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron", "Pebble boosted"));
  }
}

TEST(Boosters, OneThatComesFromTheBoardIsShownOnItsSymbol) {
  BoardSave save({"Heron"}, {3, 3});
  GamePlayer player(save);
  const BoostSymbolModel heron{.SymbolId = save.IdOf("Heron"),
                               .BoosterId = save.Content.EntityBoosters.at(0)->Id,
                               .StartingScreenPosition = {300, 700}};
  const platform::Task<> shown = ShowBoostSymbolOnGameBoard(player.Get<ScenesController>(), heron);
  // The emptiness check comes first because back() must not be called on an empty vector.
  player.Until([] { return !ShownTiles().empty() && ShownTiles().back()->GetData().BoosterId(); }, "it is boosted");
  player.Until([&] { return shown.IsCompleted(); }, "it is back");
  EXPECT_TRUE(player.CanTap("spin"));
}

TEST(ShopCurrencyCounter, OverlappingGainsEndOnTheBalance) {
  GamePlayer player;
  VisualResource<std::int64_t>& marks = player.Get<GameDataController>().MidRunShopCurrency();
  // While this hold lives, new data does not reach the display: the balance is 30 at once, yet the
  // visual value stays 0.
  platform::Hold spin = marks.BlockVisualUpdate().Acquire();
  marks.SetData(30);
  auto& counter = player.Get<MidRunShopGainDisplayController>();
  counter.AddMidRunShopCurrency(10, {400, 900}).Forget();
  // The second gain starts a moment after the first, so that the two overlap.
  player.Wait(0.1f);
  const platform::Task<> second = counter.AddMidRunShopCurrency(20, {700, 900});
  spin.Dispose();
  // Releasing the hold does not make the display jump; the counter still has its gains to show.
  EXPECT_EQ(MarksOf(player), 0);
  player.Until([&] { return !counter.HasShowRequests().Value(); }, "the counter has left");
  EXPECT_TRUE(second.IsCompleted());
  // Both gains count, 10 + 20 = 30, and the visual value ends on the balance set at the start.
  EXPECT_EQ(MarksOf(player), 30);
}

}  // namespace
}  // namespace client
