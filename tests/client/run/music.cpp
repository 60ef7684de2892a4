#include "client/integration/mirrors/game_data.h"
#include "platform/sound/audio_source.h"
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
  player.Tap("Back");
  player.Wait(1);
  EXPECT_THAT(Heard(), Not(Contains("market")));

  auto& run = player.Get<GameDataController>();
  run.StageCompletedIndex().SetOnlyVisual(run.WorldStagesCount() - 3);
  player.Wait(1);
  EXPECT_THAT(Heard(), Contains("high_water"));
}

}  // namespace
}  // namespace client
