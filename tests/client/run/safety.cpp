#include "client/run/machine/safety_net.h"
#include "client/ui/scenes/scenes_controller.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

platform::Task<> ShowAndFail(ScenesController& scenes) {
  co_await scenes.Show("DailyRewards");
  throw platform::Exception("torn scroll");
}

TEST(SafetyNet, ClosesWhatTheFailedStepHasOpened) {
  GamePlayer player(Save().AtLevel(6));
  player.Play(0);
  player.ExpectAnyError();
  auto& scenes = player.Get<ScenesController>();
  const SafetyNet net(scenes);
  const auto carried = net.Carries(ShowAndFail(scenes), "a popup");
  player.Wait(5);
  EXPECT_TRUE(carried.IsCompleted());
  EXPECT_FALSE(player.IsOpen("DailyRewards"));
  EXPECT_TRUE(player.IsOpen("TopBar"));
}

}  // namespace
}  // namespace client
