/*
 * Opens a scene that shows a summary of rewards, waits until the summary is done, and unloads the
 * scene again.
 */
#include "client/screens/rewards/generic_reward_display.h"

#include "client/contracts/screens/rewards.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/scenes/show_scene_as.h"
#include "platform/scene/component_type.h"
#include "platform/ui/localize.h"

namespace client {

void GenericRewardDisplayController::Describe(platform::Description<GenericRewardDisplayController>& type) {
  type.Base<SceneController>()
      .Members<&GenericRewardDisplayController::_rewardsSummaryWindow, &GenericRewardDisplayController::_title>();
}

void GenericRewardDisplayController::SetTitle(std::string term) const { _title->SetTerm(std::move(term)); }

platform::Task<> ShowGenericRewardDisplayPopup(ScenesController& scenes, std::vector<ClientRewardData> rewards,
                                               std::string title) {
  const auto popup = co_await ShowSceneAs<GenericRewardDisplayController>(scenes, SceneConsts::GenericRewardDisplay);
  // An empty title keeps the one that the scene was made with.
  if (!title.empty()) popup->SetTitle(std::move(title));
  co_await popup->Window().ShowSummary(std::move(rewards));
  // Follows the summary, because its window lives in this scene. The caller resumes only when the
  // scene has been unloaded.
  co_await scenes.UnloadScene(SceneConsts::GenericRewardDisplay, /*logError=*/false);
}

}  // namespace client
