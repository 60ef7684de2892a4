/*
 * Plays the client like a user to check the library behind the satchel, its statistics and unlocks
 * tabs, and one statistics row built by hand. Tests that need a certain history write it into a
 * Save first, then start a GamePlayer from it and go in through OpenLibrary. What they check is
 * read back from shown tiles, labels and on-screen words, so short waits come before reads that do
 * not poll for themselves.
 */
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/library/statistics_row.h"
#include "engine/model/context/context_providers.h"
#include "platform/scene/template.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"
#include "tests/client/support/save.h"
#include "tests/client/support/tiles.h"

namespace client {
namespace {

using testing::Contains;

// Needs a save in which the library can already be tapped; the callers here use level 10. Waiting
// for the text at the end means they start on an open screen.
void OpenLibrary(GamePlayer& player) {
  player.Tap("satchel");
  player.Tap("library");
  player.Until("The Scribe");
}

TEST(Library, StaysOutOfTheSatchelUntilItsLevel) {
  GamePlayer player;
  player.Tap("satchel");
  // Without this wait the check below would also pass while the satchel was still closed.
  player.Until([&] { return player.CanTap("counting"); }, "the satchel is open");
  EXPECT_FALSE(player.CanTap("library"));
}

TEST(Library, ListsTheHerosSymbolsWithTheLockedOnesLastAndTellsWhy) {
  GamePlayer player(
      Save().AtLevel(10).Then([](Save& save) { save.Player().Progress.StatisticsTracker.GamesPlayed = 2; }));
  OpenLibrary(player);
  player.Wait(0.5f);
  EXPECT_THAT(WordsOfShownTiles(), testing::AllOf(Contains("Fine Print"), testing::Not(Contains("Lance"))));

  const auto tiles = ShownTiles();
  // The projection turns each tile into its words, so the search goes by the text a player reads.
  const auto clayPig = std::ranges::find(tiles, "Clay Pig", [](auto tile) { return WordsOf(tile->GetData()); });
  ASSERT_TRUE((*clayPig)->GetData().IsLocked());
  // The tile straight after a locked one is either locked too or of a higher rarity. So tiles are
  // grouped by rarity, and locked ones come last within their group, not last in the whole list.
  const EntityUIOptionModel& next = clayPig[1]->GetData();
  EXPECT_TRUE(next.IsLocked() || next.Asset().Rarity() > (*clayPig)->GetData().Asset().Rarity());
  (*clayPig)->GetNode().Get<platform::Button>()->Clicked.SafeInvoke();  // the robot can't tap it if it is out of sight
  // The 2 is the GamesPlayed count written into the save above.
  player.Until("Play 9 runs: 2 so far.");
  player.Wait(0.5f);
}

TEST(Library, RemembersThatTheUpgradedFormsWereWanted) {
  GamePlayer player(Save().AtLevel(10));
  OpenLibrary(player);
  TapTile(player, "Crust");
  player.Tap("seeUpgraded");
  player.Restart();
  OpenLibrary(player);
  // A different symbol is opened after the restart, which shows that the choice holds for the
  // library and not just for Crust.
  TapTile(player, "Berry");
  EXPECT_TRUE(player.Sees("Berry+"));
}

TEST(Library, CallsNoRelicLockedThatThePlayerHasAlready) {
  for (const bool hasAll : {false, true}) {
    Save save;
    save.AtLevel(10);
    if (hasAll) save.OwningEveryRelic();
    GamePlayer player(save);
    OpenLibrary(player);
    player.Tap("unlocksTab");
    player.Wait(0.5f);
    const auto rows = platform::Node::World().Find("unlocks")->GetAllInChildren<platform::Label>();
    const auto waitsForDays = [](auto label) { return label->Text() == "Keep playing to unlock it."; };
    // With hasAll false at least one row must carry the text; with hasAll true none may.
    EXPECT_EQ(std::ranges::any_of(rows, waitsForDays), !hasAll);
  }
}

TEST(Library, TheBestSymbolIsTheOneThatHasEarnedMost) {
  Save save;
  // Two symbols have earnings, 7 and 1234, so the larger has to be picked; it is shown with a
  // thousands separator.
  save.Player().Progress.StatisticsTracker.EntitiesStatistics[save.IdOf("Pebble")].MaxSpinGain = 7;
  save.Player().Progress.StatisticsTracker.EntitiesStatistics[save.IdOf("Heron")].MaxSpinGain = 1234;
  GamePlayer player(save.AtLevel(10));
  OpenLibrary(player);
  player.Tap("unlocksTab");
  player.Wait(0.5f);
  player.Tap("statisticsTab");
  player.Until("1,234");
}

// No screen uses this row yet.
TEST(Library, AnItemsRowTellsHowOftenItWasPicked) {
  Save save;
  const platform::Guid heron = save.IdOf("Heron");
  GamePlayer player(save);
  // The row is hung under a top node of the running Game scene, so that the player's text searches
  // can find it.
  platform::Node& top = *platform::TheScenes().Find("Game")->TopNodes().front();
  ItemStatisticsRow& row = platform::Template<ItemStatisticsRow>("library/item_statistic").Instantiate(top);
  row.Setup(player.Get<VarnholdResourceProvider>().GetSymbol(heron), 1200);
  player.Until("Times picked: 1,200");
  EXPECT_TRUE(player.Sees("Heron"));
  // A null symbol is valid input here and must leave no count on the screen.
  row.Setup(nullptr, 0);
  EXPECT_FALSE(player.Sees("Times picked"));
}

}  // namespace
}  // namespace client
