#include "client/screens/rewards/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/rewards/feature_pages.h"
#include "client/screens/rewards/generic_reward_display.h"
#include "client/screens/rewards/new_features.h"
#include "client/screens/rewards/unlock_display.h"
#include "client/screens/rewards/unlock_sequence.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterRewardScreens() {
  platform::RegisterComponents<GenericRewardDisplayController, UnlockEntitiesAndFeaturesSequenceController,
                               UnlockDisplay, UnlockSequenceStepStateAnimator>();
}

void InstallFeaturePages(platform::Scope& global) { global.Register<FeaturePages>(); }

void InstallNewFeaturesGreeting(platform::Scope& run) {
  run.Register<NewFeaturesGreeter>();
  run.Append<IGreeter, NewFeaturesGreeter>();
}

}  // namespace client
