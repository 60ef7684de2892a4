#include "engine/config/worlds/world.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"

namespace client {
namespace {

TEST(LastSpin, IsForetoldByTheOneBeforeToWhoeverIsNotSureOfTheToll) {
  for (const bool isSure : {true, false}) {
    BoardSave save({"Pebble"}, {3, 3});
    engine::GameStageData& stage = save.Game().StageData;
    stage.RemainingStageSpins = 2;
    stage.Balance = engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context()) - (isSure ? 2 : 9);
    GamePlayer player(std::move(save));
    player.Until(isSure ? "usually 1" : "9 to go: unlikely");
    player.Wait(1);
    EXPECT_EQ(player.Sees("to go"), !isSure);
  }
}

}  // namespace
}  // namespace client
