/*
 * Registers the streak popup, its rows and the effect screen as components when the module's
 * RegisterTypes is run.
 */
#include "client/utils/module.h"

#include "client/screens/login_streak/streak_effect.h"
#include "client/screens/login_streak/streak_popup.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensLoginStreakModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<ConsecutiveLoginPopup, ConsecutiveLoginBonusRow, ConsecutiveLoginEffectScreen>();
    }},
};

}  // namespace client
