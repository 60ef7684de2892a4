/*
 * Makes the question mark's scene components known to the platform and supplies each run with the
 * handler that asks the question and the helper that reads option values.
 */
#include "client/utils/module.h"

#include "client/screens/question_mark/event_screen.h"
#include "client/screens/question_mark/state_handler.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensQuestionMarkModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<QuestionMarkEventSceneController, QuestionMarkEventController, QuestionMarkEventView,
                                   QuestionMarkEventOptionController, QuestionMarkEventOptionView,
                                   QuestionMarkEventOptionStateAnimator>();
    }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<QuestionMarkOptionClientViewGetter>();
      // Handle leaves a waiting choice in the handler and TryHandleDelayQuestionMarkData picks it
      // up, so both registrations have to lead to the same object.
      run.Register<IQuestionMarkFollowUp, QuestionMarkInputStateHandler>();
      run.Append<IGameStateHandler, QuestionMarkInputStateHandler>();
    }},
};

}  // namespace client
