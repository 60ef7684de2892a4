#include "client/integration/mirrors/game_data.h"
#include "engine/config/worlds/world.h"
#include "platform/sound/audio_source.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

std::vector<std::string> Heard() {
  std::vector<std::string> names;
  for (const auto& clip : platform::TheMixer().Playing()) names.push_back(clip->ToString());
  return names;
}

TEST(Music, TheShopAndTheLastStagesHaveTheirOwn) {
  using testing::Contains;
  using testing::Not;
  GamePlayer player(Save().AtLevel(4));
  EXPECT_THAT(Heard(), Not(testing::AnyOf(Contains("market"), Contains("high_water"), Contains("regatta"))));
  player.Tap("Shop");
  player.Wait(1);
  EXPECT_THAT(Heard(), Contains("market"));
  player.Tap("returnBackButton");
  player.Wait(1);
  EXPECT_THAT(Heard(), Not(Contains("market")));

  auto& run = player.Get<GameDataController>();
  run.StageCompletedIndex().SetOnlyVisual(run.WorldStagesCount() - 3);
  player.Wait(1);
  EXPECT_THAT(Heard(), Contains("high_water"));
}

TEST(Music, HoldsItsBreathForTheLastSpin) {
  using testing::Contains;
  for (const bool pays : {true, false}) {
    SCOPED_TRACE(pays ? "It pays the toll" : "It falls short");
    BoardSave save(pays ? std::vector<std::string>{"Ballad"} : std::vector<std::string>{}, {3, 3});
    auto& stage = save.Game().StageData;
    stage.RemainingStageSpins = 1;
    stage.Balance = engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context()) - 5;
    GamePlayer player(save);
    player.Until("5 to go");
    EXPECT_THAT(Heard(), Contains("last_spin"));
    player.Tap("spin");
    player.Until(pays ? "Paid" : "You are 5 short");
    EXPECT_FALSE(player.Sees("5 to go"));
    player.Wait(1);
    EXPECT_THAT(Heard(), testing::Not(Contains("last_spin")));
  }
}

}  // namespace
}  // namespace client
