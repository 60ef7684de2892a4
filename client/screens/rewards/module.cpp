/*
 * Registers the component types of the reward screens with the platform, so that scenes can
 * contain them: the reward summary, the unlock sequence, and the animator that switches between
 * symbols and features.
 */
#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/screens/rewards/generic_reward_display.h"
#include "client/screens/rewards/unlock_sequence.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensRewardsModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<GenericRewardDisplayController, UnlockEntitiesAndFeaturesSequenceController,
                                   UnlockSequenceStepStateAnimator>();
    }},
};

}  // namespace client
