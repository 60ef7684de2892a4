// The popups that tell what is different about the open run's stage, and about its world.
#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// What makes the present stage hard.
platform::Task<> ShowStageModifiersPopup(ScenesController& scenes);

// The special rules of the run and its world. Answers no, at once, where there are none.
platform::Task<bool> ShowModifiersContentPopup(ScenesController& scenes);

}  // namespace client
