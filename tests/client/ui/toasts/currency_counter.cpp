/*
 * Opens the map after starting a game and checks that a tap on its gem counter explains gems.
 */
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {

namespace {

TEST(CurrencyCounter, TellsAtATapWhatItCounts) {
  GamePlayer player(Save().AtLevel(7));
  player.Play(0);
  player.Tap("mapTab");
  player.Tap("gemDisplay");
  player.Until("For chests and second chances.");
}

}  // namespace

}  // namespace client
