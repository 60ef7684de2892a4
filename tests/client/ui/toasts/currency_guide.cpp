/*
 * Checks that the guide explains a currency once when it first comes, and again whenever its
 * counter is tapped during play.
 */
#include "client/ui/toasts/currency_guide.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {

namespace {

TEST(CurrencyGuide, NamesWhatComesForTheFirstTime) {
  GamePlayer player(Save().AtLevel(7));
  player.Play(0);
  const auto gemsCome = [&] { player.Get<CurrencyGuide>().TellOnce(ClientRewardType::HardCurrency); };
  gemsCome();
  player.Until("For chests, rerolls and second chances.");
  // Lets the first explanation leave the screen, so that the check below can only find a second
  // one.
  player.Wait(5);
  gemsCome();
  player.Wait(1);
  EXPECT_FALSE(player.Sees("For chests, rerolls and second chances."));
}

TEST(CurrencyGuide, AnswersATapOnACounter) {
  GamePlayer player(Save().AtLevel(7));
  player.Play(0);
  player.Tap("gemDisplay");
  player.Until("For chests, rerolls and second chances.");
}

}  // namespace

}  // namespace client
