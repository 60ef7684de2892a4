#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/gain_credits.h"
#include "client/run/gains/gain_summary_display.h"
#include "client/run/gains/gains_display_controller.h"
#include "client/run/gains/gains_item_display.h"
#include "client/run/gains/show_gains.h"
#include "client/run/items/slot_item.h"
#include "client/run/machine/spin_events.h"
#include "client/run/stage/run_diary.h"
#include "client/state/settings/game_settings.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/time/game_time.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/board_gain.h"
#include "engine/dto/equipment_dto.h"
#include "engine/logic/modifiers/board.h"
#include "engine/logic/systems/root/on_destroy.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/events/game_events.h"
#include "platform/text/format.h"
#include "platform/ui/canvas.h"
#include "platform/ui/label.h"
#include "robot/sight.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/client/support/tiles.h"
#include "tests/support/coins.h"

namespace client {

using namespace platform;
using engine::Payment;
using testing::ElementsAre;

namespace {

std::vector<Payment> PaymentsOf(const SpinContext& run) { return engine::PaymentsOf(*run.PostSpinBoard()); }

}  // namespace

TEST(Gains, OfACellAreMultipliedButStayBetweenOneAndThirtyTwoBits) {
  const struct {
    std::int64_t Coins;
    float Multiplier;
    int Stake;
    std::int64_t Shown;
  } cases[] = {{0, 2, 2, 0},    {-5, 2, 2, -5}, {10, 1.5f, 2, 30},
               {3, 0.1f, 1, 1}, {3, -1, 1, 1},  {1LL << 40, 1, 1, 2147483647}};
  for (const auto& [coins, multiplier, stake, shown] : cases) {
    const CellCoinGeneration cell{.GeneratedCoins = coins, .Multiplier = multiplier, .SpinAmountMultiplier = stake};
    EXPECT_EQ(cell.CalculatedGains(), shown) << coins;
  }
}

TEST(Gains, AreGroupedByAmountSmallestFirstAndPassOverEmptyRelicSlots) {
  engine::BoardDTO board;
  for (const std::int64_t coins : {10, 5, 0, -2}) {
    engine::CellDTO& cell = board.Cells.emplace_back();
    cell.Gains.CalculatedResult = coins;
    cell.Positon = {static_cast<int>(board.Cells.size()) - 1, 0};
  }
  engine::RelicCellDTO relic;
  relic.Item = Make<engine::InGameEntityDTO>();
  relic.Gains.CalculatedResult = 10;
  board.Equipment = {std::nullopt, relic};

  const auto groups = GainsDisplayModelGroup::Create(SlotSpinResultGains::GenerateSlotSpinResultGains(board, 2));
  ASSERT_THAT(groups, ElementsAre(testing::Field(&GainsDisplayModelGroup::Gains, -2),
                                  testing::Field(&GainsDisplayModelGroup::Gains, 10),
                                  testing::Field(&GainsDisplayModelGroup::Gains, 20)));
  ASSERT_EQ(groups[2].DisplayModels.size(), 2u);
  EXPECT_EQ(groups[2].DisplayModels[1].ItemIndex, 1);
}

TEST(Gains, AnActivationsEffectsAreShownJustBeforeIt) {
  using namespace engine;
  const OnDestroyComponent component;
  const EntityEventSourceContext source{Guid::New(), 1, {}}, elsewhere{Guid::New(), 1, {}};
  const ShowGainsImplementation::Events events{
      Make<CellValueChangedEvent>(source, CellDTO(), 0, 1),
      Make<CounterChangedEvent>(source, 0, 1, 1),
      Make<CellMultipliedEvent>(elsewhere, CellDTO(), 2.0f),
      Make<ComponentActivatedEvent>(source, component, std::monostate()),
      Make<CellMultipliedEvent>(ModifierEventSourceContext(), CellDTO(), 2.0f),
      Make<CellMultipliedEvent>(source, CellDTO(), 2.0f),
  };
  EXPECT_THAT(ShowGainsImplementation::SortMultiplyEventsBeforeComponentActivation(events),
              ElementsAre(events[1], events[2], events[0], events[5], events[3], events[4]));
}

TEST(Gains, OfTwoCountsThatAreShownTogetherTheLaterOneHolds) {
  GamePlayer player{BoardSave({"Tally Stick"}, {1, 1})};
  player.Play(0);
  auto& run = player.Get<SpinContext>();
  const engine::InstanceId stick = run.Symbols().begin()->first;
  const engine::EntityEventSourceContext source{{}, stick, {}};
  for (const auto& [from, to] : {std::pair(2, 3), {3, 0}}) {
    const auto change = Make<engine::CounterChangedEvent>(source, from, to, stick);
    player.Get<SpinEventsController>().Handle(change, run).Forget();
  }
  player.Wait(2);
  EXPECT_EQ(run.GetSymbol(stick)->Counter, 0);
}

// The robot fails at any complaint about the cell.
TEST(Gains, WhatTwoMakeOfOneSymbolStandsWhereThatWas) {
  GamePlayer player{BoardSave({"Pen Cutter", "Pen Cutter", "Reed"}, {2, 2})};
  player.Play(1);
  const auto& symbols = player.Get<SpinContext>().Symbols();
  EXPECT_EQ(
      std::ranges::count(symbols, "Quill", [](const auto& symbol) { return symbol.second->Asset.NonLocalizedName(); }),
      2);
}

TEST(Gains, AChainGathersSpeedButItsTotalsAreNotHurried) {
  GamePlayer player{BoardSave({"Frog", "Frog", "Frog", "Frog", "Reed", "Reed", "Reed", "Reed", "Reed"}, {3, 3})};
  player.Tap("spin");
  float fastest = 0;
  while (!player.Get<GainSummaryDisplay>().GetNode().IsActive()) {
    fastest = std::max(fastest, GameTime::Speed());
    player.Wait(0.02f);
  }
  EXPECT_GT(fastest, 1.5f * GameTime::TimeScale());
  EXPECT_EQ(GameTime::Speed(), GameTime::TimeScale());
}

TEST(Gains, AFarewellIsSeenInTheFastestChain) {
  GamePlayer player{BoardSave({"Frog", "Frog", "Frog", "Frog", "Reed", "Reed", "Reed", "Reed", "Bittern"}, {3, 3})};
  player.Tap("spin");
  player.Until("Off it flies");
  player.Wait(0.4f);
  EXPECT_TRUE(player.Sees("Off it flies"));
}

TEST(Gains, ATapHurriesWhatIsLeftOfTheSpinAndNothingElse) {
  GamePlayer player{BoardSave({"Ballad"}, {3, 3})};
  player.Tap("spin");
  player.Until([&] { return player.Get<GainSummaryDisplay>().GetNode().IsActive(); }, "the totals");
  EXPECT_EQ(GameTime::Speed(), GameTime::TimeScale());
  player.Tap(Vector2(540, 1700));
  EXPECT_GT(GameTime::Speed(), GameTime::TimeScale());
  player.Play(0);
  EXPECT_EQ(GameTime::Speed(), GameTime::TimeScale());
}

TEST(Gains, TheTutorialsPlaybackCountsNothingUpForAsLongAsItStandsIn) {
  GamePlayer player{Save()};
  int counts = 0;
  const auto watching = player.Get<TutorialGlobalEvents>().StageBalanceProgressBarChange().Subscribe([&] { ++counts; });
  TutorialShowGainsImplementation plain(player.Get<SpinContext>(), player.Get<SpinEventsController>());
  player.Get<ShowGainsImplementation>().OverrideImplementation(plain);
  player.ExpectError("VisualResource Validate Failed");
  player.Play(1);
  EXPECT_EQ(counts, 0);
  player.Get<ShowGainsImplementation>().OverrideImplementation(nullptr);
  player.Play(1);
  EXPECT_EQ(counts, 1);
}

TEST(Gains, ThatAreCollectedByHandTakeMultipliersFirst) {
  GamePlayer player{BoardSave({}, {3, 3})};
  player.Wait(0.1f);
  Weak<CoinGainDisplay> display;
  player.Get<GainSummaryDisplay>().ResetAndShow().Forget();
  player.Get<GainsDisplayController>()
      .DisplayTotalGains(
          {{101, {{.SymbolPosition = engine::SimpleVector2Int{1, 1}, .Gains = 101}}}},
          {.OnCreated = [&](const auto&, CoinGainDisplay& made) { display = made; }, .AutoCollect = false})
      .Forget();
  player.Wait(2);
  EXPECT_TRUE(player.Sees("+101"));
  display->AddMultiplier(1.5f).Forget();
  player.Until("+152");
  display->ManualCollect(0.2f, /*isInAutoSpin=*/false).Forget();
  player.Wait(1);
  EXPECT_EQ(player.Get<GainSummaryDisplay>().TotalCellCoinAdded(), 152);
  EXPECT_FALSE(player.Sees("+152"));
}

TEST(Gains, OfASpinAreCelebratedTogether) {
  BoardSave save({}, {3, 3});
  std::vector<Payment> payments;
  for (const auto& [payer, coins] : {std::pair("Frog", 40), {"Heron", 30}, {"Frog", 20}, {"Ghost", -10}})
    payments.push_back({.Payer = save.IdOf(payer), .Coins = coins, .Parts = {}});
  GamePlayer player(save);
  player.Wait(0.1f);
  player.Get<RunDiary>().NoteSpin({80, payments});
  player.Get<IJackpotController>().TryPlayJackpotEffectOnMachineScreen().Forget();
  player.Until([&] { return player.Sees("Good win!") || player.Sees("The whole toll!"); }, "a banner");
  EXPECT_TRUE(player.Sees("The whole toll!"));
  EXPECT_TRUE(player.Sees("+60") && player.Sees("+30") && player.Sees("−10")) << "which is 80 in all";
}

TEST(Gains, OfAGreatSpinAreNamedForWhatItIsToThePlayer) {
  for (const auto& [best, praise] : {std::pair(30, "Your best yet!"), {50, "Big win!"}}) {
    GamePlayer player{BoardSave({}, {3, 3})};
    player.Wait(0.1f);
    player.Get<RunDiary>().NoteSpin({best});
    player.Get<RunDiary>().NoteSpin({44});  // of a toll of 46
    player.Get<IJackpotController>().TryPlayJackpotEffectOnMachineScreen().Forget();
    player.Until(praise);
  }
}

TEST(Gains, OfTheBestSpinYetAreCelebratedWithWhoeverHasPaidThem) {
  GamePlayer player{BoardSave({"Ballad", "Ballad", "Ballad", "Ballad", "Pebble"}, {3, 3})};
  player.Get<RunDiary>().NoteSpin({30});
  player.Tap("spin");
  player.Until("Your best yet!");
  const std::int64_t gain = player.Get<RunDiary>().LatestSpin().Gain;
  player.Until(fmt::format("+{}", gain - 1));
  player.Until(fmt::format("{}", gain));
}

TEST(Gains, BeyondThoseOfAllEarlierRunsAreCelebrated) {
  GamePlayer player{BoardSave({"Ballad", "Ballad", "Ballad", "Ballad", "Pebble"}, {3, 3})};
  PerApplication<Preferences>().SetString(OfRun("RunDiary"), R"({"Pages": [], "BestSpinOfWorld": {"0": 45}})");
  player.Restart();
  RunDiary& diary = player.Get<RunDiary>();
  diary.NoteSpin({30});
  ASSERT_EQ(diary.LatestSpin().BestOfWorldBefore, 45);
  player.Tap("spin");
  player.Until("A new record!");
}

TEST(Gains, AreRememberedOfARunThatWaitsHoweverManyAnotherHeroMakes) {
  GamePlayer player{BoardSave({"Pebble"}, {1, 1})};
  PerApplication<Preferences>().SetString(OfRun("RunDiary"), R"({"Pages": [
      {"Run": "waits", "Hero": 1}, {"Run": "first"}, {"Run": "second"}, {"Run": "third"}, {"Run": "fourth"}]})");
  player.Restart();
  player.Play(1);
  const std::string kept = PerApplication<Preferences>().GetString(OfRun("RunDiary"));
  EXPECT_THAT(kept, testing::AllOf(testing::HasSubstr("waits"), testing::Not(testing::HasSubstr("fourth"))));
}

TEST(Gains, OfAStakeAreRememberedInFull) {
  BoardSave save({"Pebble"}, {1, 1});
  save.AtLevel(7).Game().StageData.RemainingStageSpins = 6;
  GamePlayer player(save);
  player.Play(1);
  player.Tap("stake");
  player.Play(1);
  const SpinContext& run = player.Get<SpinContext>();
  const std::int64_t gain = player.Get<RunDiary>().LatestSpin().Gain;
  EXPECT_EQ(gain, 2 * PaymentsOf(run).front().Own);
}

TEST(Gains, TellWhoElseHasRaisedThem) {
  BoardSave save({}, {2, 1});
  const engine::InstanceId frog = save.Own("Frog"), reed = save.Own("Reed");
  GamePlayer player{std::move(save)};
  player.Play(1);
  const auto helpersOf = [&player](engine::InstanceId payer) {
    return player.Get<GainCredits>().HelpersOf({.SymbolPosition = player.Get<SpinContext>().GetSymbolPosition(payer)});
  };
  EXPECT_THAT(helpersOf(reed), ElementsAre(testing::Field(&GainCredits::Helper::Id, frog)));
  EXPECT_THAT(helpersOf(frog), ElementsAre());
}

// Whoever makes more of what multiplies them does so beside the others' factors.
bool TellsOwnFactorBesideOthers(const Payment& payment) {
  const auto has = [&payment](bool own) {
    return std::ranges::any_of(
        payment.Parts, [&](const Payment::Part& part) { return part.Multiplies && (part.By == payment.Payer) == own; });
  };
  return has(true) && has(false);
}

TEST(Gains, OfWhoeverMakesMoreOrNothingOfMultipliersAddUp) {
  for (const auto& [symbol, makesMore] : {std::pair("Dozing Whiskers", false), {"Moth", true}}) {
    SCOPED_TRACE(symbol);
    // Each is next to all others: the Fire adds to their pay, and the Rushlight multiplies it.
    BoardSave save({}, {2, 2});
    save.AtLevel(17);
    for (const char* const one : {symbol, "Rushlight", "Wreckers' Fire", "Pebble"}) save.Own(one);
    GamePlayer player(std::move(save));
    player.Play(1);
    const std::vector<Payment> payments = PaymentsOf(player.Get<SpinContext>());
    ASSERT_EQ(payments.size(), 4);
    ExpectCoinsToAddUp(*player.Get<SpinContext>().PostSpinBoard());
    EXPECT_EQ(std::ranges::any_of(payments, TellsOwnFactorBesideOthers), makesMore);
  }
}

TEST(Gains, AddUpToTheSumThatTellsAtATapWhoHasPaid) {
  GamePlayer player(Save().AtLevel(8).OwningEveryRelic().AfterStages(5));
  for (int spin = 0; spin < 8; ++spin) {
    player.Play(1);
    const auto board = player.Get<SpinContext>().PostSpinBoard();
    if (board) ExpectCoinsToAddUp(*board);  // or else that one has been lost, and the next waits
  }
  while (!player.CanTap("whoPaid")) player.Play(1);  // it goes with its stage
  const Payment greatest = PaymentsOf(player.Get<SpinContext>()).at(0);
  player.Tap("whoPaid");
  player.Until(player.Get<VarnholdResourceProvider>().GetEntity(greatest.Payer)->Name());
  player.Until(FormatNumber(greatest.Coins, "N0"));
  player.Tap("close");
  player.UntilClosed("WhoPaid");
}

TEST(Gains, ThatAVillainTakesAreSeenToGoUnlessHeSpitsThemOut) {
  for (const auto& [neighbour, isRobbed] : {std::pair("Ballad", true), {"Heron", false}}) {
    SCOPED_TRACE(neighbour);
    GamePlayer player{BoardSave({neighbour, "Old Whiskers", neighbour}, {3, 1})};
    player.Tap("spin");
    player.Until([&] { return player.Sees("All mine!") || player.CanTap("option1"); }, "the theft or the pick");
    EXPECT_EQ(player.Sees("All mine!"), isRobbed);
    if (isRobbed) continue;
    player.Play(0);
    player.Tap("whoPaid");
    player.Until("Spat out what it had swallowed");
  }
}

TEST(Gains, ArePraisedForWhatAVillainHasLeftOfThem) {
  std::vector<std::string> symbols(8, "Ballad");
  symbols.emplace_back("Cormorant");
  GamePlayer player{BoardSave(symbols, {3, 3})};
  const auto& balance = player.Get<GameDataController>().StageCurrency().Visual();
  const auto feast = [] { return robot::FindShown(*platform::TheScenes().Find("Game"), "feast"); };
  for (const char* const villain : {"For later!", "All yours!"}) {
    SCOPED_TRACE(villain);
    player.Play(0);
    const std::int64_t before = balance.Value();
    player.Tap("spin");
    player.Until(villain);
    EXPECT_FALSE(feast()) << "which isn't known yet";
    player.Until([&] { return static_cast<bool>(feast()); }, "the praise");
    player.Wait(0.7f);  // until it is counted
    EXPECT_EQ(feast()->Find("whole/total")->Get<platform::Label>()->Text(),
              FormatNumber(balance.Value() - before, "N0"));
  }
}

TEST(Gains, OfAGreatSpinAreFeastedUntilATap) {
  for (const bool taps : {false, true}) {
    GamePlayer player{BoardSave({"Ballad", "Ballad", "Ballad", "Ballad", "Pebble"}, {3, 3})};
    player.Get<RunDiary>().NoteSpin({30});
    player.Tap("spin");
    player.Until("Your best yet!");
    if (taps) player.Tap(Vector2{540, 960});
    player.Wait(0.7f);
    EXPECT_EQ(player.IsOpen("Picker"), taps);
  }
}

TEST(Gains, TellApartWhatARuleOfTheRunHasAdded) {
  BoardSave save({"Ballad"}, {1, 1});
  const auto fairWind = platform::Make<engine::MultiplyEveryCellModifier>();
  fairWind->Id = Guid::Parse("cccddef7-d23a-59d7-af6d-48a25d308530").value();
  fairWind->MultiplyBy = 0.25f;
  save.Game().ActiveModifiers.RegisterModifier(save.Context(), fairWind);
  GamePlayer player(save);
  player.Play(1);
  player.Tap("whoPaid");
  player.Until("Fair Wind");
  EXPECT_TRUE(player.Sees("12") && player.Sees("3") && player.Sees("15"));
}

TEST(Gains, ThatAreAlikeAreToldTogether) {
  GamePlayer player{BoardSave({"Pebble", "Pebble", "Pebble"}, {3, 1})};
  player.Play(1);
  player.Tap("whoPaid");
  player.Until("Pebble ×3");
  player.Until("1\u00a0each");
}

TEST(Gains, ThatACardCountsForItselfAreItsOwn) {
  BoardSave save({}, {2, 1});
  const engine::InstanceId snail = save.Own("Snail"), reed = save.Own("Reed");
  GamePlayer player(save);
  player.Play(1);
  for (const engine::Share& share : engine::SharesOf(*player.Get<SpinContext>().PostSpinBoard())) {
    if (share.By.Id == snail) EXPECT_EQ(share.Raised, 1) << "for the Reed next to it";
    if (share.By.Id == reed) EXPECT_EQ(share.Helped, 0);
  }
}

TEST(Gains, NameTheBoostThatHasRaisedThemAndNotItsBearer) {
  const Guid giltEdge = Guid::Parse("f27be24f-6e70-5459-a4dc-3da497df7a47").value();
  BoardSave save({}, {1, 1});
  save.Own("Pebble", giltEdge);
  GamePlayer player(save);
  player.Play(1);
  const Payment payment = PaymentsOf(player.Get<SpinContext>()).at(0);
  ASSERT_EQ(payment.Parts.size(), 2) << "coins of its own, and a factor";
  EXPECT_THAT(payment.Parts, testing::Each(testing::Field(&Payment::Part::By, giltEdge)));
}

TEST(Gains, TellWhatWasThatOfWhoeverHasMerged) {
  BoardSave save({"Inkblot", "Census", "Inkblot"}, {3, 1});
  const Guid inkblot = save.IdOf("Inkblot"), census = save.IdOf("Census");
  GamePlayer player(save);
  player.Play(1);
  std::vector<std::pair<Guid, Guid>> factors;
  for (const Payment& payment : PaymentsOf(player.Get<SpinContext>())) {
    if (payment.Payer != save.IdOf("Verse")) continue;
    for (const Payment::Part& part : payment.Parts) {
      if (part.Multiplies) factors.emplace_back(part.By, part.Before);
    }
  }
  EXPECT_THAT(factors, testing::UnorderedElementsAre(std::pair(census, Guid()), std::pair(census, inkblot)));
  player.Tap("whoPaid");
  player.Until("Inkblot, then Verse");
}

TEST(Gains, OfWhoeverHasGrownAreMultipliedOnce) {
  BoardSave save({"Wellspring"}, {2, 1});
  save.Game().Inventory.GetSymbolByInstanceId(save.Own("Sapling"))->SetCounter(1);
  const Guid sapling = save.IdOf("Sapling"), wellspring = save.IdOf("Wellspring");
  GamePlayer player(save);
  player.Play(1);
  const Payment payment = PaymentsOf(player.Get<SpinContext>()).at(0);
  EXPECT_EQ(payment.Own, 6);
  EXPECT_THAT(payment.Parts, testing::ElementsAre(testing::Field(&Payment::Part::By, sapling),
                                                  testing::Field(&Payment::Part::By, wellspring)));
  player.Tap("whoPaid");
  player.Until("Sapling, then Willow");
}

// Which acts for the Willow, and once more for the Sapling that it has been.
TEST(Gains, OfWhoeverHasGrownWithACharmAreTheirs) {
  const Guid silverClasp = Guid::Parse("2644d749-5692-5105-bbf2-54c89d98f01c").value();
  BoardSave save({}, {2, 1});
  save.Game().Inventory.GetSymbolByInstanceId(save.Own("Sapling", silverClasp))->SetCounter(1);
  GamePlayer player(save);
  player.Play(1);
  EXPECT_EQ(PaymentsOf(player.Get<SpinContext>()).at(0).Payer, save.IdOf("Willow"));
  player.Tap("whoPaid");
  player.Until("Sapling, then Willow");
  player.Until("Kept from the");
}

TEST(Gains, OfWhatComesTooLateToEarnAreItsMakersDoing) {
  BoardSave save({}, {2, 1});
  save.Game().Inventory.GetSymbolByInstanceId(save.Own("Clay Pig"))->SetCounter(4);
  const Guid pig = save.IdOf("Clay Pig");
  GamePlayer player(save);
  player.Play(1);
  const std::vector<Payment> payments = PaymentsOf(player.Get<SpinContext>());
  EXPECT_EQ(payments.size(), 2) << "its own, and what it leaves with the Penny";
  EXPECT_THAT(payments, testing::Each(testing::Field(&Payment::Payer, pig)));
}

TEST(Gains, FarAboveTheOthersAndWhatAVillainHasTakenStayOnTheirCells) {
  BoardSave save({"Ballad", "Pebble", "Pebble", "Pebble", "Weasel"}, {6, 1});
  save.AtLevel(4);
  save.Game().Inventory.RemoveTokens = 1;
  GamePlayer player(std::move(save));
  player.Play(1);
  EXPECT_THAT(robot::VisibleTexts(), testing::IsSupersetOf({"6", "−6"}));

  player.Tap("satchel");
  player.Tap("switchToRemove");
  TapTile(player, "Ballad");
  player.Tap("close");
  player.Until([&] { return player.CanTap("spin"); }, "the board is back");
  EXPECT_THAT(robot::VisibleTexts(), testing::Contains("−6"));
  EXPECT_THAT(robot::VisibleTexts(), testing::Not(testing::Contains("6"))) << "it leaves with its symbol";
  player.Tap("spin");
  player.Wait(0.1f);
  EXPECT_FALSE(player.Sees("−6"));
}

TEST(Gains, ThatAVillainHasTakenStayOnItsCellAlsoWhereNobodyStandsOut) {
  GamePlayer player(BoardSave({"Ballad", "Ballad", "Ballad", "Ballad", "Ballad", "Weasel"}, {6, 1}));
  player.Play(1);
  EXPECT_TRUE(player.Sees("−12"));
}

TEST(Gains, AreNamedBelowTheBoardUntilTheirStageIsOver) {
  GamePlayer player;
  player.Play(1);
  EXPECT_TRUE(player.CanTap("whoPaid"));
  player.PayTheStage();
  player.Play(1);
  EXPECT_FALSE(player.CanTap("whoPaid"));
}

TEST(Gains, OfWhatWasEatenAreItsOwnOnEveryPage) {
  BoardSave save({}, {2, 1});
  save.Own("Frog"), save.Own("Heron");
  GamePlayer player(save);
  player.Play(1);
  const std::vector<Payment> payments = PaymentsOf(player.Get<SpinContext>());
  ASSERT_EQ(payments.size(), 2);
  EXPECT_EQ(payments.front().Payer, save.IdOf("Frog"));
  player.Tap("whoPaid");
  player.Until("Frog");
}

TEST(Gains, OrOnTheMapIfThatSpinHasPaidItsStage) {
  GamePlayer player{BoardSave({"Otter", "Pike"}, {2, 1})};
  player.PayTheStage();
  player.Tap("spin");
  player.UntilOpen("StageEndMap");
  player.Until("Pike went to your Otter");
}

TEST(Gains, ThatPopUpMakeWayForTheTotals) {
  GamePlayer player{BoardSave({}, {3, 3})};
  player.Wait(1);
  player.Get<GainsItemDisplayController>().DisplayGainItem({HeadlineKind::Multiplied, 2.5f, {1, 1}});
  player.Until("×2.5");
  player.Get<GainsDisplayController>()
      .DisplayTotalGains({{7, {{.SymbolPosition = engine::SimpleVector2Int{1, 1}, .Gains = 7}}}})
      .Forget();
  player.Until("+7");
  player.Wait(0.2f);
  EXPECT_FALSE(player.Sees("×2.5"));
}

// Where more pay than a small board holds, the others only send their coins.
TEST(Gains, OfALargeBoardTellTheGreatestByNumber) {
  GamePlayer player{BoardSave({}, {4, 3})};
  player.Wait(1);
  std::vector<GainsDisplayModelGroup> groups;
  for (int cell = 0; cell < 12; ++cell)
    groups.push_back({cell + 1, {{.SymbolPosition = engine::SimpleVector2Int{cell % 4, cell / 4}, .Gains = cell + 1}}});
  GainsDisplayController& gains = player.Get<GainsDisplayController>();
  gains.DisplayTotalGains(groups, {.AutoCollect = false}).Forget();
  player.Wait(2);
  EXPECT_TRUE(player.Sees("+12") && player.Sees("+7"));
  EXPECT_FALSE(player.Sees("+6"));
}

TEST(Gains, OfALargeBoardFadeWhoeverHasNoNumberUntilAllAreCounted) {
  GamePlayer player{BoardSave(std::vector<std::string>(12, "Pebble"), {4, 3})};
  player.Play(1);
  const SlotMachine& board = player.Get<SlotMachine>();
  const auto opacityAt = [&board](int row) {
    return board.GetSlotItemByIndexPosition({0, row}).Item()->GetNode().Get<platform::CanvasGroup>()->Alpha();
  };
  std::vector<GainsDisplayModelGroup> groups;
  for (int cell = 0; cell < 12; ++cell)
    groups.push_back({cell + 1, {{.SymbolPosition = engine::SimpleVector2Int{cell % 4, cell / 4}, .Gains = cell + 1}}});
  player.Get<GainsDisplayController>().DisplayTotalGains(groups).Forget();
  player.Until("+12");
  EXPECT_LT(opacityAt(0), 1);
  EXPECT_EQ(opacityAt(2), 1);
  player.Wait(2);
  EXPECT_EQ(opacityAt(0), 1);
}

TEST(Gains, FarAboveTheOthersStandOutUnlessMostAre) {
  const struct {
    std::vector<std::int64_t> Gains;
    std::vector<std::int64_t> StandingOut;
  } cases[] = {{{1, 2, 2, 10}, {10}}, {{5, 5, 5, 5}, {}}, {{1, 1, 1, 1, 4, 9, 10}, {9, 10}}, {{-20}, {}}};
  GamePlayer player{BoardSave({}, {4, 3})};
  player.Wait(1);
  for (const auto& [gains, standingOut] : cases) {
    SlotSpinResultGains cells;
    for (const std::int64_t coins : gains) {
      const int cell = static_cast<int>(cells.SymbolCoinGenerations.size());
      cells.SymbolCoinGenerations.push_back(
          {.SlotPosition = engine::SimpleVector2Int{cell % 4, cell / 4}, .GeneratedCoins = coins});
    }
    std::vector<std::int64_t> seen;
    GainsDisplayController& display = player.Get<GainsDisplayController>();
    const Subscription watching =
        display.StoodOut.Add([&seen](const GainsDisplayModel& gain) { seen.push_back(gain.Gains); });
    display.DisplayTotalGains(GainsDisplayModelGroup::Create(cells)).Forget();
    player.Wait(2);
    EXPECT_EQ(seen, standingOut);
  }
}

TEST(Headlines, TellTheGreatestDeedsAndWhoeverActsOnManyWearsTheSum) {
  using namespace engine;
  BoardDTO end;
  std::vector<Ref<CellHistory>> histories;
  ShowGainsImplementation::Events events;
  const auto multiplies = [&](int actor, int column, float by) {
    CellDTO& cell = end.Cells[column];
    cell.Gains.Multipliers *= by;
    cell.Gains.CalculatedResult = std::lround(10 * cell.Gains.Multipliers);
    histories[column]->Add({CellHistoryRow::RowType::Multiplier, actor, 100, by});
    return events.emplace_back(
        Make<CellMultipliedEvent>(EntityEventSourceContext{Guid::New(), actor, {}}, end.Cells[column], by));
  };
  for (int column = 0; column < 5; ++column) {
    histories.push_back(Make<CellHistory>());
    histories.back()->Add({CellHistoryRow::RowType::BaseWorth, 100, InstanceId::EmptyId, 10});
    end.Cells.push_back({{}, {10, 1, 10}, histories.back(), SimpleVector2Int{column, 0}});
  }
  const auto first = multiplies(1, 0, 2), second = multiplies(1, 1, 2), third = multiplies(1, 2, 2);
  const auto taken = multiplies(2, 3, 0.5f), alone = multiplies(3, 4, 2);
  for (int actor = 4; actor < 8; ++actor) multiplies(actor, 4, 1.5f);
  const auto seventh = multiplies(8, 4, 1.1f), nothing = multiplies(9, 4, 1);

  const Headlines headlines(events, end);
  const auto tells = [&](const auto& event, HeadlineKind kind, float value, std::optional<InstanceId> actor) {
    const auto told = headlines.Of(*event);
    return told && told->Kind == kind && told->Value == value && told->Actor == actor;
  };
  EXPECT_TRUE(tells(first, HeadlineKind::Brought, 30, 1));
  EXPECT_TRUE(tells(taken, HeadlineKind::Taken, -5, std::nullopt));
  EXPECT_TRUE(tells(alone, HeadlineKind::Multiplied, 2, std::nullopt));
  for (const auto& silent : {second, third, seventh, nothing}) EXPECT_FALSE(headlines.Of(*silent));
}

TEST(Gains, PopUpInTurnOnOneCellAndNotAtAHighSpeed) {
  GamePlayer player{BoardSave({}, {3, 3})};
  player.Wait(1);
  GainsItemDisplayController& popups = player.Get<GainsItemDisplayController>();
  popups.DisplayGainItem({HeadlineKind::Multiplied, 2.5f, {1, 1}});
  popups.DisplayGainItem({HeadlineKind::Added, -3, {1, 1}});
  player.Until("×2.5");
  EXPECT_FALSE(player.Sees("-3"));
  player.Until("-3");
  player.Wait(2);

  player.Get<GameSettingsController>().OnAnimationSpeedChanged(0.9f);
  popups.DisplayGainItem({HeadlineKind::Added, 1, {1, 1}});
  EXPECT_FALSE(popups.IsDisplayingGains().Value());
}

}  // namespace client
