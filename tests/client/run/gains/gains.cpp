/*
 * Follows the coins of a spin from the engine's results to the screen: how they are multiplied,
 * grouped and ordered, then how they pop up, are collected and are added up. The first three tests
 * work on plain data and need no game. The others start a GamePlayer, and most of them call the
 * display classes directly after a short wait for the game to come up. Display tasks are let go
 * with Forget, so their outcome is awaited through what the player sees or through the summary's
 * total.
 */
#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/gain_summary_display.h"
#include "client/run/gains/gains_display_controller.h"
#include "client/run/gains/gains_item_display.h"
#include "client/run/gains/show_gains.h"
#include "client/run/machine/spin_events.h"
#include "client/state/settings/game_settings.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/equipment_dto.h"
#include "engine/logic/systems/root/on_destroy.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/events/game_events.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {

using namespace platform;
using testing::ElementsAre;

namespace {

// 10 * 1.5 * 2 gives 30. A positive amount never falls below 1, so 3 * 0.1 and even 3 * -1 show 1,
// and 2^40 is cut to the largest 32-bit number, 2147483647. Zero and negative amounts pass
// unchanged, whatever the multiplier and the stake: -5 stays -5.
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

// At a stake of 2 the cells' 10 and 5 become 20 and 10, 0 makes no group and -2 stays as it is.
// The relic's 10 becomes 20 too and joins the first cell's group.
TEST(Gains, AreGroupedByAmountSmallestFirstAndPassOverEmptyRelicSlots) {
  engine::BoardDTO board;
  for (const std::int64_t coins : {10, 5, 0, -2}) {
    engine::CellDTO& cell = board.Cells.emplace_back();
    cell.Gains.CalculatedResult = coins;
    // The cell has already been added, so the index of this one is the size less 1.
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
  // The relic keeps the index of its slot, 1, although the slot before it is empty. Counting just
  // the filled slots would give 0.
  EXPECT_EQ(groups[2].DisplayModels[1].ItemIndex, 1);
}

// The cell events that share the activation's source, the first and the last, move to just before
// it, the last one even from behind it. The counter's event, though of the same source, and the
// multiplications from elsewhere or from a modifier keep their order among themselves.
TEST(Gains, AnActivationsEffectsAreShownJustBeforeIt) {
  using namespace engine;
  const OnDestroyComponent component;
  // The two sources differ in nothing but their new Guid, so that alone must keep their events
  // apart.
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

TEST(Gains, WhatTwoMakeOfOneSymbolStandsWhereThatWas) {
  // Four cells have room for all three symbols. Both Pen Cutters work on the one Reed, and both
  // Quills must be among the symbols after the spin.
  GamePlayer player{BoardSave({"Pen Cutter", "Pen Cutter", "Reed"}, {2, 2})};
  player.Play(1);
  const auto& symbols = player.Get<SpinContext>().Symbols();
  EXPECT_EQ(
      std::ranges::count(symbols, "Quill", [](const auto& symbol) { return symbol.second->Asset.NonLocalizedName(); }),
      2);
}

TEST(Gains, TheTutorialsPlaybackCountsNothingUpForAsLongAsItStandsIn) {
  GamePlayer player{Save()};
  int counts = 0;
  const auto watching = player.Get<TutorialGlobalEvents>().StageBalanceProgressBarChange().Subscribe([&] { ++counts; });
  TutorialShowGainsImplementation plain({player.Get<SpinContext>(), player.Get<SpinEventsController>()});
  // While this is in place a spin raises no change of the stage's progress bar. Passing nullptr
  // later brings the ordinary playback back, and the next spin raises exactly one.
  player.Get<ShowGainsImplementation>().OverrideImplementation(plain);
  // Announced before the spin that logs it.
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
  // Starts the summary afresh, so that the total checked at the end comes from this gain alone.
  player.Get<GainSummaryDisplay>().ResetAndShow().Forget();
  player.Get<GainsDisplayController>()
      .DisplayTotalGains({{101, {{.SymbolPosition = engine::SimpleVector2Int{1, 1}, .Gains = 101}}}},
                         {.OnCreated = [&](const auto&, CoinGainDisplay& made) { display = made; },
                          .AutoCollect = false,
                          .Format = "+{0}"})
      .Forget();
  // Long enough to show that the gain stays on its cell: with AutoCollect off it waits for
  // ManualCollect.
  player.Wait(2);
  EXPECT_TRUE(player.Sees("+101"));
  // 101 * 1.5 = 151.5, which is rounded to 152. The summary must receive that same number, not the
  // original 101.
  display->AddMultiplier(1.5f).Forget();
  player.Until("+152");
  display->ManualCollect(0.2f, /*isInAutoSpin=*/false).Forget();
  player.Wait(1);
  EXPECT_EQ(player.Get<GainSummaryDisplay>().TotalCellCoinAdded(), 152);
  EXPECT_FALSE(player.Sees("+152"));
}

TEST(Gains, AreAddedUpInTheStageBarsPreview) {
  // Notes each value it is asked to preview and returns a finished task, so the summary has no
  // animation to wait for. It is declared before the player and so outlives it, which matters
  // because the summary is given this very object.
  struct Bar final : IStageProgressBar {
    Task<> LerpPreValueProgressBar(std::int64_t value) override {
      Previews.push_back(value);
      return Task<>::CompletedTask();
    }
    std::vector<std::int64_t> Previews;
  } bar;
  GamePlayer player{BoardSave({}, {3, 3})};
  player.Wait(0.1f);
  GainSummaryDisplay& summary = player.Get<GainSummaryDisplay>();
  summary.Inject({.StageProgressBar = bar});
  summary.ResetAndShow().Forget();
  summary.AddCoins(5);
  summary.AddCoins(20);
  summary.ShowEvolve(10).Forget();
  player.Wait(1);
  // Running totals, not single amounts: 5, then 5 + 20 = 25, then 25 + 10 = 35, so coins from
  // evolving count as well. Nothing may be previewed by the reset itself.
  EXPECT_THAT(bar.Previews, ElementsAre(5, 25, 35));
}

TEST(Gains, OfASmallCellStayWithinItsWidth) {
  GamePlayer player{BoardSave({}, {6, 6})};
  player.Wait(0.1f);
  Weak<CoinGainDisplay> display;
  player.Get<GainsDisplayController>()
      .DisplayTotalGains(
          {{1'234'567, {{.SymbolPosition = engine::SimpleVector2Int{2, 3}, .Gains = 1'234'567}}}},
          {.OnCreated = [&](const auto&, CoinGainDisplay& made) { display = made; }, .AutoCollect = false})
      .Forget();
  player.Until("1,234,567");
  // The width is measured after the long number is shown and has had time to settle.
  player.Wait(0.5f);
  const float cell = player.Get<SlotMachine>().GetSlotItemByIndexPosition({0, 0}).GetNode().WorldRect().Width;
  // Any slot will do as a measure of a cell's width; the 1 allows for rounding.
  EXPECT_LE(display->GetNode().Find("body")->WorldRect().Width, cell + 1);
}

TEST(Gains, OfASpinTheGreatestIsCelebrated) {
  GamePlayer player{BoardSave({}, {3, 3})};
  player.Wait(0.1f);
  player.Get<GainSummaryDisplay>().ResetAndShow().Forget();
  const std::int64_t toll = player.Get<GameDataController>().StageCost().Data().Value();
  std::vector<GainsDisplayModelGroup> groups;
  // Both amounts derive from the stage's cost, so the test holds whatever that cost is.
  for (const std::int64_t coins : {toll, 3 * toll})
    groups.push_back({coins, {{.SymbolPosition = engine::SimpleVector2Int{1, 1}, .Gains = coins}}});
  player.Get<GainsDisplayController>().DisplayTotalGains(std::move(groups)).Forget();
  // Waits for either banner, so that a lesser one appearing first is caught by the check below.
  player.Until([&] { return player.Sees("Good win!") || player.Sees("Mega win!"); }, "a banner");
  EXPECT_TRUE(player.Sees("Mega win!"));
}

TEST(Gains, PopUpInTurnOnOneCellAndNotAtAHighSpeed) {
  GamePlayer player{BoardSave({}, {3, 3})};
  player.Wait(1);
  engine::CellDTO cell;
  cell.Positon = {1, 1};
  GainsItemDisplayController& popups = player.Get<GainsItemDisplayController>();
  popups.DisplayGainItem(cell, /*multiplier=*/true, 2.5f);
  popups.DisplayGainItem(cell, /*multiplier=*/false, -3);
  player.Until("×2.5");
  // Checked the moment the first pop-up is seen: the second one on the same cell has to wait its
  // turn.
  EXPECT_FALSE(player.Sees("-3"));
  player.Until("-3");
  // Lets both pop-ups finish, so that the last check speaks of the third one alone. At this speed
  // it isn't even begun, which is why no wait stands before that check.
  player.Wait(2);

  player.Get<GameSettingsController>().OnAnimationSpeedChanged(0.9f);
  popups.DisplayGainItem(cell, /*multiplier=*/false, 1);
  EXPECT_FALSE(popups.IsDisplayingGains().Value());
}

}  // namespace
}  // namespace client
