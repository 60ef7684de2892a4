#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/display_window.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/scene/template.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

TEST(SpecialStages, TheIconTellsWhatTheStageEndsWithAndWhatWaitsDownTheRoad) {
  GamePlayer player(Save().AtLevel(6).AfterStages(1));
  const auto& types = player.Get<SpecialStageContext>().SpecialStageDisplayTypes().Value();
  ASSERT_FALSE(types.empty());
  player.Tap("stageIcon");
  for (const SpecialStageDisplayType type : types) {
    player.Until(SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(type)->RewardLocalizedDescription());
  }
  player.Until("Old Whiskers");
}

TEST(SpecialStages, NothingFollowsTheLastOfAWorld) {
  GamePlayer player(Save().AtLevel(6));
  const auto last = static_cast<std::int32_t>(player.Get<GameDataController>().WorldStagesCount()) - 1;
  EXPECT_TRUE(player.Get<SpecialStageContext>().GetEndEvent(last - 2));
  EXPECT_FALSE(player.Get<SpecialStageContext>().GetEndEvent(last));
}

TEST(SpecialStages, TheWindowWaitsForATapUnlessItMayBeSkipped) {
  GamePlayer player;
  platform::Node& top = player.Get<ScenesController>().GetLoadedSceneController(SceneConsts::NavigationBar)->GetNode();
  auto& window = platform::Template<SpecialStageDisplayController>("run/special_stage_window").Instantiate(top);
  SpecialStageDisplayData best =
      *SpecialStageDisplayConfig::Load()->GetSpecialStageDisplayData(SpecialStageDisplayType::NewHighScore);
  best.CanAnimationBeSkipped = true;
  Finish(player, window.SetData(SpecialStageDisplayModel::Create(best), /*andActivate=*/true));

  best.CanAnimationBeSkipped = false;
  const platform::Task<> shown = window.SetData(SpecialStageDisplayModel::Create(best), /*andActivate=*/true);
  player.Wait(4);
  EXPECT_FALSE(shown.IsCompleted());
  player.Tap("skipButton");
  Finish(player, shown);
}

}  // namespace
}  // namespace client
