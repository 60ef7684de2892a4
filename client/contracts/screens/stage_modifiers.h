// The popups that tell what is different about the open run's stage, and about its world.
#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;
struct StageCompletedData;

// Announces the stage that begins after that one. Its curses then fly into the satchel.
platform::Task<> ShowStageModifiersPopup(ScenesController& scenes, platform::Ref<const StageCompletedData> completed);
// Only to look at what makes the present stage hard.
platform::Task<> ShowStageModifiersPopup(ScenesController& scenes);

// The world's special rules, or the tournament's. Answers no, at once, where there are none.
platform::Task<bool> ShowModifiersContentPopup(ScenesController& scenes);

}  // namespace client
