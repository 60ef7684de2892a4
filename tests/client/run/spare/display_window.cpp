#include "client/run/spare/display_window.h"

#include "client/ui/scenes/scene_controller.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/special_stages/display_config.h"
#include "platform/scene/template.h"
#include "tests/client/support/journal.h"

namespace client {
namespace {

TEST(SpecialStageWindow, WaitsForATapUnlessItMayBeSkipped) {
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
