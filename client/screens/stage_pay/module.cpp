/*
 * Registers the components for paying at the end of a stage: the milestone track, the pay window,
 * the next payment's popup and the experience sequence.
 */
#include "client/utils/module.h"

#include "client/screens/stage_pay/experience_sequence.h"
#include "client/screens/stage_pay/milestone_track.h"
#include "client/screens/stage_pay/next_payment.h"
#include "client/screens/stage_pay/pay_window.h"
#include "platform/scene/component_type.h"

namespace client {

// Needs extern, because a const object at namespace scope is otherwise visible only in its own
// file.
extern const Module ScreensStagePayModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<StageMilestoneTrackController, StageMilestoneTrackColumn,
                                   StageCompletedPayWindowController, NextPaymentPopupController,
                                   StageCompletedExperienceSequenceController, StageCompletedExperienceAnimator>();
      RegisterMarks<StageCompletedExperienceAwaitableAnimationBehaviour>();
    }},
};

}  // namespace client
