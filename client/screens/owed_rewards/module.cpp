/*
 * Registers the compensation popup's component type when the module's RegisterTypes callback is
 * run.
 */
#include "client/utils/module.h"

#include "client/screens/owed_rewards/compensation.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensOwedRewardsModule = {
    .RegisterTypes{[] { platform::RegisterComponents<CompensationPopup>(); }},
};

}  // namespace client
