#include "client/ui/toasts/currency_guide.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {

namespace {

TEST(CurrencyGuide, NamesWhatComesForTheFirstTime) {
  GamePlayer player(Save().WithTheStagePaid());
  player.Tap("spin");
  player.Until("To spend at the stall, in this run.");
  player.Wait(5);
  player.Get<CurrencyGuide>().TellOnce(ClientRewardType::MidRunShopCurrency);
  player.Wait(1);
  EXPECT_FALSE(player.Sees("To spend at the stall, in this run."));
}

TEST(CurrencyGuide, AnswersATapOnACounter) {
  GamePlayer player(Save().AtLevel(7));
  player.Play(0);
  player.Tap("gemDisplay");
  player.Until("For chests, rerolls and second chances.");
}

}  // namespace

}  // namespace client
