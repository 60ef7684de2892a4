#include "client/screens/rewards/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/screens/rewards/generic_reward_display.h"
#include "client/screens/rewards/unlock_display.h"
#include "client/screens/rewards/unlock_sequence.h"
#include "client/ui/descriptions/description_parser.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterRewardScreens() {
  platform::RegisterComponents<GenericRewardDisplayController, UnlockEntitiesAndFeaturesSequenceController,
                               UnlockDisplay, UnlockSequenceStepStateAnimator>();
}

}  // namespace client
