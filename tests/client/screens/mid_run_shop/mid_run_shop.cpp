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

struct ShopSave : BoardSave {
  ShopSave(std::int32_t marks, std::int64_t gems) : BoardSave({"Heron", "Pebble"}, {3, 3}) {
    const auto hard = engine::MetaGameResourceType::HardCurrency;
    Player().Resources.TryToConsume(hard, Player().Resources.GetValueByType(hard));
    WithGems(gems);
    Game().Inventory.InGameCurrencyAmount = marks;
    Get<engine::InGameShopService>().SetInGameShopInputState(Context(), 0, 0, 0);
    Game().InputQueue.TryProgressToNextState();
  }

  ShopSave& KnowingGems() {
    Since(14).WithOffersInRuns();  // the shop is open
    return *this;
  }

  ShopSave& Stocking(engine::BoosterPackType type, std::optional<std::int32_t> boosts = {}) {
    engine::InGameShopInputState& shop = *Awaited<engine::InGameShopInputState>();
    const auto offer = shop.BoosterPacks.at(0).As<engine::InGameBoosterPackShopOffer>();
    for (const auto& pack : Content.BoosterPacks) {
      if (pack->Type == type && pack->BoostAmount == boosts.value_or(pack->BoostAmount))
        offer->BoosterPackId = pack->Id;
    }
    offer->Price.InGameShopCurrencyOriginalPrice = 30;
    Get<engine::InGameShopService>().RegeneratePrices(Context(), shop);
    return *this;
  }
};

std::int64_t MarksOf(const GamePlayer& player) {
  return player.Get<GameDataController>().MidRunShopCurrency().Visual().Value();
}

std::int64_t GemsOf(const GamePlayer& player) {
  return player.Get<PlayerDataController>().HardCurrency().Data().Value();
}

// "Heron+ boosted"
std::vector<std::string> SymbolsOf(const GamePlayer& player) {
  std::vector<std::string> symbols;
  for (const auto& [id, symbol] : player.Get<SpinContext>().Symbols()) {
    symbols.push_back(symbol->Asset.NonLocalizedName() + (symbol->IsUpgraded ? "+" : "") +
                      (symbol->BoosterId ? " boosted" : ""));
  }
  return symbols;
}

void Buy(GamePlayer& player, const std::string& slot) {
  player.Tap(slot);
  player.Tap("confirmButton");
}

void UntilTheShopIsBack(GamePlayer& player) {
  player.Wait(0.5f);
  player.Until([&] { return player.CanTap("exitShopButton"); }, "the shop can be left");
}

TEST(MidRunShop, SellsASymbolOnceAndLetsTheRunGoOn) {
  GamePlayer player{ShopSave(200, 0)};
  player.Tap("symbol2");
  player.Tap("close");
  UntilTheShopIsBack(player);
  EXPECT_EQ(MarksOf(player), 200);

  Buy(player, "symbol2");
  player.Until("Sold");
  EXPECT_EQ(SymbolsOf(player).size(), 3);
  EXPECT_THAT(EventsSent(player, "mdrs_buy"),
              ElementsAre(HasSubstr("MidRunShopTokenPrice=" + std::to_string(200 - MarksOf(player)))));
  EXPECT_FALSE(player.CanTap("symbol2"));

  player.Restart();
  player.Until("Sold");
  player.Tap("Move on");
  player.Tap("spin");
}

TEST(MidRunShop, ATapOnAPriceInMarksIsEnough) {
  GamePlayer player{ShopSave(40, 0)};
  player.Until([&] { return player.CanTap("symbol2"); }, "it can be bought");
  EXPECT_FALSE(platform::Node::World().Find("stall")->Find("window")->IsActive()) << "it hides behind the blind";
  player.Wait(1);
  player.Tap(platform::Node::World().Find("symbol2")->Find("buy")->WorldRect().Center());
  player.Until("Sold");
  EXPECT_EQ(SymbolsOf(player).size(), 3);
}

TEST(MidRunShop, GemsMakeUpForMissingMarksAndTheStoreForMissingGems) {
  GamePlayer player{ShopSave(2, 0).KnowingGems()};
  player.Tap("symbol1");
  player.Until("More of them cost money");
  player.Tap("confirmButton");
  player.Tap("Buy");
  player.Until("Sold");
  EXPECT_EQ(MarksOf(player), 0);

  const std::int64_t gems = GemsOf(player);
  player.Tap("rerollButton");
  player.Tap("confirmButton");
  player.Until([&] { return GemsOf(player) < gems && !player.Sees("Sold"); }, "the shelves are full again");
}

TEST(MidRunShop, AsksForMarksAloneWhileGemsAreOfNoUseElsewhere) {
  GamePlayer player{ShopSave(2, 100)};
  player.Until([&] { return player.CanTap("exitShopButton"); }, "it has opened");
  player.Wait(1);
  player.Tap(platform::Node::World().Find("symbol1")->Find("tooDearText")->WorldRect().Center());
  player.Wait(0.5f);
  EXPECT_TRUE(player.CanTap("exitShopButton")) << "it offers something";
  EXPECT_FALSE(player.CanTap("rerollButton"));
  player.Tap("pack");
  player.Until([&] { return !player.CanTap("exitShopButton"); }, "what is free can be had all the same");
}

TEST(MidRunShop, APriceNamesOnlyWhatIsToBePaid) {
  const MidRunShopPrice affordable{30, 30}, mixed{30, 12, 9}, inGems{30, 0, 15};
  EXPECT_EQ(affordable.ToText(100), "30<style=MRST>");
  EXPECT_EQ(mixed.ToText(100), "12<style=MRST>+9<style=gemIcon>");
  EXPECT_EQ(mixed.ToText({}), "30<style=MRST>");
  EXPECT_EQ(inGems.ToText(100), "15<style=gemIcon>");
}

TEST(MidRunShop, AHastyTapWhereSpinWasSpendsNothing) {
  GamePlayer player{ShopSave(200, 100)};
  player.Until([&] { return player.CanTap("rerollButton"); }, "it has opened");
  TapWhereSpinWas(player);
  EXPECT_EQ(MarksOf(player), 200);
}

TEST(MidRunShop, ADiscountIsShownAndTakenOff) {
  ShopSave save(200, 0);
  const auto discount = platform::Make<engine::InGameShopPriceDiscountModule>();
  discount->AddDiscount(engine::SourceType::ConsecutiveLogins, 0.5f);
  save.Game().GameModuleProvider.Add(discount, save.Debug);
  GamePlayer player(save.Stocking(engine::BoosterPackType::Random));
  const auto isStruckOut = [] { return platform::Node::World().Find("pack")->Find("original")->IsActive(); };
  EXPECT_TRUE(isStruckOut()) << "only the streak's first discount is introduced";
  player.Until("New wares 2");  // half of 5
  player.Tap("pack");
  player.Until("Full price");
  player.Tap("confirmButton");
  robot::Autoplay(player).Until([&] { return player.CanTap("exitShopButton"); });
  EXPECT_EQ(MarksOf(player), 185);
}

TEST(MidRunShop, AdvertsPayMarksUntilTheShopAllowsNoMore) {
  ShopSave save(10, 0);
  const engine::InGameShopConfig& shop = *save.Content.GameConfig->InGameShopConfig;
  GamePlayer player{save.WithOffersInRuns()};
  using Outcome = sandbox::SimulatedAdverts::Outcome;
  player.Get<sandbox::SimulatedAdverts>().Script = {Outcome::Watch, Outcome::Watch};
  std::int64_t marks = MarksOf(player);
  for (std::int32_t watched = 0; const auto pay = shop.GetInGameCurrencyRewardAmountFromRv(watched); ++watched) {
    marks += *pay;
    player.Tap("advert");
    player.Until([&] { return MarksOf(player) == marks; }, "the advert has paid");
  }
  UntilTheShopIsBack(player);
  EXPECT_FALSE(player.CanTap("advert"));
}

TEST(MidRunShop, AnAdvertIsOfferedOnlyWhereItBuysSomething) {
  for (const std::int32_t marks : {9, 10}) {
    ShopSave save(marks, 0);
    engine::InGameShopInputState& shop = *save.Awaited<engine::InGameShopInputState>();
    shop.Symbols.clear();
    shop.BoosterPacks.clear();
    GamePlayer player{save.WithOffersInRuns()};
    UntilTheShopIsBack(player);
    player.Wait(2);  // until the button hears
    EXPECT_EQ(player.CanTap("advert"), marks == 10) << "15 more pay for an upgrade at 25";
  }
}

TEST(MidRunShop, AnUpgradeIsPaidForOnlyWhenItsSymbolIsChosen) {
  GamePlayer player{ShopSave(70, 0)};
  player.Tap("upgrade");
  player.Tap("close");
  UntilTheShopIsBack(player);
  EXPECT_EQ(MarksOf(player), 70);

  player.Tap("upgrade");
  TapTile(player, "Heron");
  player.Tap("confirm");
  UntilTheShopIsBack(player);
  EXPECT_EQ(MarksOf(player), 45);
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron+", "Pebble"));
}

TEST(MidRunShop, WhatTheEngineRefusesGivesNothingAndLeavesTheShopOpen) {
  GamePlayer player{ShopSave(200, 0).Stocking(engine::BoosterPackType::Random)};
  player.Get<EngineHost>().Store().GetCurrentlyActiveGame()->Inventory.InGameCurrencyAmount = 0;
  player.ExpectError("GenericCrashlyticsException");
  for (const char* const slot : {"symbol1", "pack"}) {
    Buy(player, slot);
    UntilTheShopIsBack(player);
  }
  player.Tap("rerollButton");
  player.Tap("upgrade");
  TapTile(player, "Heron");
  player.Tap("confirm");
  UntilTheShopIsBack(player);
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron", "Pebble"));
  EXPECT_THAT(EventsSent(player, "mdrs_buy"), testing::IsEmpty());
  player.Play(0);
}

TEST(MidRunShop, APackIsPaidForOnlyWhenItsSymbolsAreChosen) {
  GamePlayer player{ShopSave(200, 0).Stocking(engine::BoosterPackType::PlayerSelect, 2)};
  player.Tap("pack");
  player.Tap("close");
  UntilTheShopIsBack(player);
  EXPECT_EQ(MarksOf(player), 200);

  player.Tap("pack");
  TapTile(player, "Pebble");
  player.Tap("confirm");
  robot::Autoplay(player).Until([&] { return player.CanTap("exitShopButton"); });
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron", "Pebble boosted"));
  EXPECT_EQ(MarksOf(player), 170);
  EXPECT_EQ(EventsSent(player, "mdrs_buy").size(), 1);
}

TEST(MidRunShop, SellsOnWhileChosenCharmsArrive) {
  GamePlayer player{ShopSave(200, 0).Stocking(engine::BoosterPackType::PlayerSelect, 2)};
  player.Tap("pack");
  for (const char* const symbol : {"Pebble", "Heron"}) {
    TapTile(player, symbol);
    player.Tap("confirm");
    player.UntilClosed("EntityInfoPopup");
  }
  player.Tap("confirmButton");
  player.UntilClosed("SymbolPickFromInventoryPopup");
  player.Wait(0.1f);
  EXPECT_TRUE(player.IsOpen("BoosterPackOpening"));
  player.Tap(platform::Node::World().Find("symbol2")->Find("buy")->WorldRect().Center());
  player.Wait(0.5f);
  EXPECT_FALSE(player.IsOpen("BoosterPackOpening"));
  EXPECT_THAT(SymbolsOf(player), testing::IsSupersetOf({"Heron boosted", "Pebble boosted"}));
  EXPECT_EQ(SymbolsOf(player).size(), 3);
}

TEST(MidRunShop, ARandomPackListsWhatItHasBoostedUntilATap) {
  GamePlayer player{ShopSave(200, 0).Stocking(engine::BoosterPackType::Random)};
  Buy(player, "pack");
  player.Until("Tap to continue");
  player.Wait(5);
  player.Tap("skipButton");
  UntilTheShopIsBack(player);
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron boosted", "Pebble boosted"));
}

TEST(MidRunShop, APackThatWasBeingOpenedAsTheGameClosedIsHadAndPaidOnce) {
  GamePlayer player{ShopSave(200, 0).Stocking(engine::BoosterPackType::Random)};
  Buy(player, "pack");
  player.Tap("skipButton");
  player.Restart();
  player.Until("Sold");
  EXPECT_THAT(SymbolsOf(player), testing::UnorderedElementsAre("Heron boosted", "Pebble boosted"));
  EXPECT_EQ(MarksOf(player), 170);
}

TEST(MidRunShop, FollowsAStageThatHasPaidItsMarks) {
  Save save;
  save.AtLevel(6);
  save(save.Api.EndGame({}));
  save.StartRun(engine::HeroType::StartingHero);
  GamePlayer player(save.AfterStages(1).WithTheStagePaid());
  robot::Autoplay(player).Until([&] { return player.IsOpen("MidRunShop"); });
  EXPECT_GT(MarksOf(player), 0);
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
  player.Until([] { return !ShownTiles().empty() && ShownTiles().back()->GetData().BoosterId(); }, "it is boosted");
  player.Until([&] { return shown.IsCompleted(); }, "it is back");
  EXPECT_TRUE(player.CanTap("spin"));
}

TEST(ShopCurrencyCounter, OverlappingGainsEndOnTheBalance) {
  GamePlayer player;
  VisualResource<std::int64_t>& marks = player.Get<GameDataController>().MidRunShopCurrency();
  platform::Hold spin = marks.BlockVisualUpdate().Acquire();
  marks.SetData(30);
  auto& counter = player.Get<MidRunShopGainDisplayController>();
  counter.AddMidRunShopCurrency(10, {400, 900}).Forget();
  player.Wait(0.1f);
  const platform::Task<> second = counter.AddMidRunShopCurrency(20, {700, 900});
  spin.Dispose();
  EXPECT_EQ(MarksOf(player), 0);
  player.Until([&] { return !counter.HasShowRequests().Value(); }, "the counter has left");
  EXPECT_TRUE(second.IsCompleted());
  EXPECT_EQ(MarksOf(player), 30);
}

}  // namespace
}  // namespace client
