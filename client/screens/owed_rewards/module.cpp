#include "client/screens/owed_rewards/module.h"

#include "client/screens/owed_rewards/compensation.h"
#include "client/screens/owed_rewards/missed_rewards.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterOwedRewards() { platform::RegisterComponents<CompensationPopup, MissedRewardsPopup>(); }

}  // namespace client
