/*
 * Calls Init on the lessons in a run that has no script of its own.
 */
#include "client/tutorial/world_manager.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/tutorial/lessons/feature_controller.h"
#include "engine/config/game_config.h"
#include "engine/config/tutorial/tutorial_config.h"

namespace client {

// With an empty TutorialWorldId no lesson gets its Init. There is no wait inside, so the token
// isn't needed.
platform::Task<> TutorialManagerWorld1::GameStarted() {
  if (_resourceProvider.GetGameConfig().Data().TutorialConfig->TutorialWorldId.IsEmpty()) co_return;
  for (TutorialFeatureStateController* const lesson : _lessons) lesson->Init();
}

}  // namespace client
