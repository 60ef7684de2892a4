/*
 * Spins boards and checks that the symbols in sight agree with what the engine holds. SpinOnce
 * taps, waits for SpinOccured and lets the last effects settle; ExpectTheEnginesBoard then walks
 * the engine's cells and compares them with their views, and the shown balance with the real one.
 * They run in that order, since during a spin the views lag behind the engine. Later tests change
 * the board's size, the inventory or a symbol's kind directly and count afterwards, and the last
 * checks which symbols a fake spin picks.
 */
#include "client/run/board/slot_machine.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/fake_spin.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/items/slot_item.h"
#include "client/run/machine/transition_context.h"
#include "client/state/settings/game_settings.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "engine/dto/board_dto.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"

namespace client {

using namespace platform;
using engine::SimpleVector2Int;

namespace {

// Makes a spin, and waits until it has been shown and its last effects have ended.
void SpinOnce(GamePlayer& player) {
  bool hasEnded = false;
  // Listens before the tap, so that a spin cannot end unheard. The callback writes to a local of
  // this function, so the subscription must not outlive it and is a local too.
  const Subscription listening = player.Get<SlotMachine>().SpinOccured.Add([&hasEnded] { hasEnded = true; });
  player.Tap("spin");
  while (!hasEnded) player.Wait(0.02f);
  player.Wait(0.5f);
}

std::vector<Ptr<SlotItem>> SymbolsInSight() {
  std::vector<Ptr<SlotItem>> seen = Node::World().GetAllInChildren<SlotItem>();
  // A view that has shrunk to nothing can still be in the tree; below a hundredth of full size it
  // counts as gone.
  std::erase_if(seen, [](Ptr<SlotItem> item) { return item->GetNode().WorldScale().X < 0.01f; });
  return seen;
}

// Each symbol of the engine's board stands upright in its cell with its counter, and no other is to be seen.
void ExpectTheEnginesBoard(const GamePlayer& player) {
  std::size_t symbols = 0;
  for (const engine::CellDTO& cell : player.Get<SpinContext>().PostSpinBoard()->Cells) {
    SCOPED_TRACE(cell.Positon->ToString());
    const SlotReelItem& slot = player.Get<SlotMachine>().GetSlotItemByIndexPosition(*cell.Positon);
    const Ptr<SlotItem> item = slot.Item();
    // ASSERT only leaves this function, not the test that called it, which is why the loops that
    // spin ask HasFailure before the next round. Past this line, an empty item means an empty cell
    // on both sides.
    ASSERT_EQ(static_cast<bool>(item), static_cast<bool>(cell.Item));
    if (!item) continue;
    ++symbols;
    SCOPED_TRACE(item->Name());
    EXPECT_EQ(item->InstanceId(), cell.Item->InstanceId);
    EXPECT_FALSE(item->SymbolInstance().HasTypeChanged(cell.Item->MetadataReferences.EntityId));
    EXPECT_EQ(item->GetNode().Parent().Get(), &slot.Container());
    EXPECT_NEAR(item->GetNode().LocalPosition().Length(), 0, 0.5f);
    EXPECT_NEAR(item->GetNode().LocalScale().X, 1, 0.01f);
    Label& counter = item->CounterTextForAnimations();
    const bool isHidden = item->SymbolInstance().Asset.VisualData().ForceHideCounter;
    // An inactive label counts as 0. So an item with Counter 3 and ForceHideCounter set passes
    // only if its label is inactive or reads 0.
    EXPECT_EQ(counter.GetNode().IsActive() ? counter.Text() : "0", std::to_string(isHidden ? 0 : cell.Item->Counter));
  }
  EXPECT_EQ(SymbolsInSight().size(), symbols);
  const VisualResource<std::int64_t>& balance = player.Get<GameDataController>().StageCurrency();
  EXPECT_EQ(balance.Visual().Value(), balance.Data().Value());
}

SimpleVector2Int SizeOfReels(const GamePlayer& player) {
  // Counts cells along the first row and the first column until one is absent, which gives the
  // size only as long as the reels form a full rectangle.
  SimpleVector2Int size;
  while (player.Get<SlotMachine>().HasCell({size.x, 0})) ++size.x;
  while (player.Get<SlotMachine>().HasCell({0, size.y})) ++size.y;
  return size;
}

struct Mixture {
  const char* Name;
  std::vector<std::string> Symbols;
  SimpleVector2Int Size;

  // GoogleTest finds this by argument-dependent lookup and prints the name instead of the raw
  // bytes.
  friend void PrintTo(const Mixture& mixture, std::ostream* out) { *out << mixture.Name; }
};

// Together, these symbols merge, eat, steal, explode, hatch, change, roll, point, and act cell by cell.
const Mixture Mixtures[] = {
    {"Pond", {"Minnow", "Minnow", "Minnow", "Otter", "Heron", "Frog", "Duck", "Berry", "Crayfish"}, {3, 3}},
    {"Desk",
     {"Inkblot", "Inkblot", "Quill", "Tally Stick", "Magpie", "Tax Clerk", "Changeling", "Owl", "Clay Pig", "Mussel"},
     {4, 3}},
    {"Crossroads",
     {"Signpost", "Tavern Die", "Wisp", "Rain Cloud", "Marsh Gas", "Echo",     "Duck Egg", "Duck Egg",
      "Nest",     "Lantern",    "Swan", "Lockpick",   "Strongbox", "Puffball", "Lily",     "Snail",
      "Willow",   "Buried Jar", "Moth", "Candle",     "Reed",      "Frog"},
     {5, 4}},
    // These symbols earn when others act, win florins, and are eaten as soon as they hatch.
    {"Hatchery",
     {"Tax Clerk", "Duck", "Berry", "Berry", "Drift Bottle", "Marsh Gas", "Candle", "Echo", "Speckled Egg"},
     {3, 3}},
};

class BusyBoard : public testing::TestWithParam<std::tuple<Mixture, float>> {};

}  // namespace

TEST_P(BusyBoard, ShowsWhatTheEngineHasAfterEverySpin) {
  const auto& [mixture, speed] = GetParam();
  GamePlayer player{BoardSave(mixture.Symbols, mixture.Size)};
  player.Get<GameSettingsController>().OnAnimationSpeedChanged(speed);
  for (int spin = 0; spin < 6 && !HasFailure(); ++spin) {
    SpinOnce(player);
    ExpectTheEnginesBoard(player);
    player.Play(0);
  }
}

// Four mixtures at two speeds make eight tests, from PondSlow to HatcheryFast. The mixture's name
// becomes part of the test's name, so it may hold only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, BusyBoard, testing::Combine(testing::ValuesIn(Mixtures), testing::Values(0.0f, 1.0f)),
                         [](const auto& test) {
                           return std::get<0>(test.param).Name +
                                  std::string(std::get<1>(test.param) > 0 ? "Fast" : "Slow");
                         });

TEST(SlotMachine, WhoeverActsTwiceInARowIsBackInItsCell) {
  const Guid marshMist = Guid::Parse("a9708c10-a2de-5e2c-b79b-0319ca996074").value();
  BoardSave save({"Reed", "Reed", "Lily", "Willow", "Reed", "Reed"}, {5, 4});
  for (int frogs = 0; frogs < 6; ++frogs) save.Own("Frog", marshMist);
  GamePlayer player(save);
  for (int spin = 0; spin < 4 && !HasFailure(); ++spin) {
    SpinOnce(player);
    ExpectTheEnginesBoard(player);
    player.Play(0);
  }
}

TEST(SlotMachine, OpensWithTheRunsSymbolsOnIt) {
  GamePlayer player{BoardSave({"Owl", "Frog", "Reed"}, {3, 3})};
  player.Wait(0.1f);
  EXPECT_EQ(SymbolsInSight().size(), 3u);
}

TEST(SlotMachine, TapsAndANewWindowDuringASpinDoNoHarm) {
  GamePlayer player{BoardSave(Mixtures[0].Symbols, {3, 3})};
  player.Tap("spin");
  player.Wait(0.02f);
  EXPECT_GT(Node::World().Find("reelContainer/pivot")->AnchoredPosition().Y, 0) << "the reels start at once";
  const Vector2 button = Node::World().Find("spin")->Position();
  for (int tap = 0; tap < 3; ++tap) player.Tap(button);
  Node::World().SetSize({1080, 2400});
  player.Until([&] { return !player.Get<SlotMachine>().IsMidSpin().Value(); }, "the spin is over");
  player.Wait(0.5f);
  // The run starts with 50 spins and the four taps cost one, so the three made during the spin
  // started nothing.
  EXPECT_EQ(player.Get<GameDataController>().RemainingSpins().Value(), 49);
  ExpectTheEnginesBoard(player);
}

TEST(SlotMachine, FlorinsThatASymbolWinsAreCountedAsTheyArrive) {
  BoardSave save({}, {3, 3});
  const engine::InstanceId jar = save.Own("Buried Jar");
  save.Game().Inventory.GetSymbolByInstanceId(jar)->SetCounter(1);
  GamePlayer player(save);
  player.Get<GameSettingsController>().OnAnimationSpeedChanged(0);
  const auto florins = player.Get<PlayerDataController>().SoftCurrency().Visual();
  const std::int64_t before = florins.Value();
  player.Tap("spin");
  player.Until([&] { return florins.Value() != before; }, "the florins have arrived");
  // Read at the first change of the visual value, so all 25 must arrive in one step, and before
  // the spin is over.
  EXPECT_EQ(florins.Value(), before + 25);
  EXPECT_TRUE(player.Get<SlotMachine>().IsMidSpin().Value());
  player.Play(0);
}

TEST(SlotMachine, ASymbolThatAnAnswerHasAsAnotherKindGrowsIntoIt) {
  BoardSave save({}, {2, 1});
  const auto heron = Make<engine::InGameEntityDTO>();
  heron->InstanceId = save.Own("Frog");
  heron->MetadataReferences.EntityId = save.IdOf("Heron");
  GamePlayer player(save);
  player.Wait(0.5f);
  SpinContext& run = player.Get<SpinContext>();
  run.Update(std::vector{heron}, run.ActiveRelics().Value());
  EXPECT_FALSE(run.GetSymbol(heron->InstanceId)->HasTypeChanged(heron->MetadataReferences.EntityId));

  const SlotItem& view = *player.Get<SlotItemsController>().Get(heron->InstanceId);
  EXPECT_EQ(view.Name(), "Heron");
  // Every look must find the view larger than the last, from 0 until it reaches 1. The ASSERT also
  // ends the loop if the view stops growing, which would otherwise go on for ever.
  for (float size = 0; size < 1; size = view.GetNode().LocalScale().X) {
    player.Wait(0.02f);
    ASSERT_GT(view.GetNode().LocalScale().X, size) << "its old form's end must not hold it back";
  }
}

TEST(BoardSize, GrowsWhenNobodyHoldsItAndNeverShrinks) {
  GamePlayer player{BoardSave({"Owl", "Frog"}, {3, 3})};
  GameDataController& run = player.Get<GameDataController>();
  Hold held = player.Get<ScenesControllerTransitionContext>().HoldBoardSizeIncreaseAnimation();
  run.SetNewBoardSize({4, 3});
  // Sizes set under a hold are kept for later, and the reels stay 3 by 3. Two separate holds are
  // in play, and releasing the first is not enough while the second lasts.
  run.SetNewBoardSize({5, 4});
  player.Wait(1);
  EXPECT_EQ(SizeOfReels(player), (SimpleVector2Int{3, 3}));
  Hold delayed = player.Get<TutorialGlobalData>().SetEvolveBoardSizeDelayed();
  held.Dispose();
  player.Wait(1);
  EXPECT_EQ(SizeOfReels(player), (SimpleVector2Int{3, 3}));
  delayed.Dispose();
  // This is narrower than the 5 by 4 asked for before and no taller, so the larger size stands.
  run.SetNewBoardSize({4, 4});
  player.Wait(2);
  EXPECT_EQ(SizeOfReels(player), (SimpleVector2Int{5, 4}));

  // Wider but lower than 5 by 4, and it is taken as given, 3 rows included. The reels are built
  // anew for it, so the two symbols have to be put back.
  run.SetNewBoardSize({6, 3});
  player.Wait(0.1f);
  EXPECT_EQ(SizeOfReels(player), (SimpleVector2Int{6, 3}));
  EXPECT_EQ(SymbolsInSight().size(), 2u) << "reels that are built anew are filled again";
}

TEST(BoardSize, WhoFoundNoCellTakesANewOne) {
  BoardSave save({}, {2, 1});
  std::vector<Ref<engine::InGameEntityDTO>> inventory;
  for (int count = 0; count < 2; ++count) {
    inventory.push_back(Make<engine::InGameEntityDTO>());
    inventory.back()->InstanceId = save.Own("Frog");
    inventory.back()->MetadataReferences.EntityId = save.IdOf("Frog");
  }
  GamePlayer player(save);
  player.Wait(0.5f);
  SpinContext& run = player.Get<SpinContext>();
  for (const int id : {1001, 1002}) {  // symbols that were picked while the board had no cell for them
    // A copy, not a second reference, or setting the id below would rename the first frog as well.
    inventory.push_back(Make<engine::InGameEntityDTO>(*inventory.front()));
    inventory.back()->InstanceId = engine::InstanceId(id);
  }
  run.Update(inventory, run.ActiveRelics().Value());
  EXPECT_EQ(SymbolsInSight().size(), 2u);
  player.Get<GameDataController>().SetNewBoardSize({2, 2});
  player.Wait(2);
  EXPECT_EQ(SymbolsInSight().size(), 4u);
}

TEST(BoardSize, WhoWasLeftOutOfASpinTakesANewCell) {
  GamePlayer player{BoardSave({"Pebble", "Pebble", "Pebble"}, {2, 1})};
  player.Play(1);
  ASSERT_EQ(SymbolsInSight().size(), 2u);
  player.Get<GameDataController>().SetNewBoardSize({2, 2});
  player.Wait(2);
  // At least three, as a symbol picked after the spin may fill the fourth cell.
  EXPECT_GE(SymbolsInSight().size(), 3u);
}

TEST(BoardSize, WhoWasLeftOutOfASpinTakesTheCellOfWhoeverLeaves) {
  GamePlayer player{BoardSave({"Pebble", "Pebble", "Pebble"}, {2, 1})};
  player.Play(1);
  SpinContext& run = player.Get<SpinContext>();
  const auto game = player.Get<GameDataController>().LastGameDto().Value();
  auto staying = game->Inventory.Symbols;
  // Takes out whoever has a cell, so only the symbols that were left out stay; null entries are
  // kept. The update then frees both cells at once.
  std::erase_if(staying, [&](const auto& symbol) { return symbol && run.GetSymbolPosition(symbol->InstanceId); });
  run.Update(staying, game->Inventory.ActiveEquipment);
  player.Wait(2);
  EXPECT_EQ(SymbolsInSight().size(), 2u) << "the third Pebble, and what has been picked since";
}

TEST(BoardSize, ASpinForALargerBoardWaitsForTheReelsWhateverHoldsThem) {
  GamePlayer player{BoardSave({}, {3, 3})};
  // Held to the end of the test, so the reels can only grow because the spin itself demands it.
  const Hold held = player.Get<ScenesControllerTransitionContext>().HoldBoardSizeIncreaseAnimation();
  const auto taller = Make<SlotSpinResult>();
  taller->Size = {3, 4};
  taller->SlotItems.resize(12);
  const Task<> spin = player.Get<SlotMachine>().SpinSlots(taller, /*isFakeSpin=*/false);
  player.Until([&] { return spin.IsCompleted(); }, "the spin is over");
  // A spin can also end by failing, so Result is asked as well, and an exception it ended with
  // shows here.
  EXPECT_NO_THROW(spin.Result());
  EXPECT_EQ(SizeOfReels(player), (SimpleVector2Int{3, 4}));
}

TEST(FakeSpin, ShowsAFewSymbolsWholeAndSamplesMany) {
  const Application application;
  const struct {
    // Fifteen slots are filled from symbols and empties. 8 + 4 fit, so all 8 show; 20 without
    // empties fill all 15. Of 20 among 30 empties only a sample shows: an even share would be 15 x
    // 20 / 50 = 6, and at least 5 are wanted. 3 among 100 are few enough to be shown whole.
    int Symbols, Empties, AtLeast, AtMost;
  } cases[] = {{8, 4, 8, 8}, {20, 0, 15, 15}, {20, 30, 5, 15}, {3, 100, 3, 3}};
  for (const auto& [symbols, empties, atLeast, atMost] : cases) {
    FakeSlotSpinResultCreator::Entities inventory(empties);
    for (int count = 0; count < symbols; ++count) inventory.push_back(Make<engine::InGameEntityDTO>());
    auto picked = FakeSlotSpinResultCreator::PickSlots(inventory, 15);
    EXPECT_EQ(picked.size(), 15u);
    std::erase(picked, nullptr);
    EXPECT_THAT(std::ssize(picked), testing::AllOf(testing::Ge(atLeast), testing::Le(atMost)))
        << symbols << "+" << empties;
  }
}

}  // namespace client
