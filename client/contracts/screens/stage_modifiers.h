// The popups that tell what is different about the open run's stage, and about its world.
#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;
struct StageCompletedData;

// Announces the stage that begins after that one. Its rewards and curses then fly to their places.
platform::Task<> ShowStageModifiersPopup(ScenesController& scenes, platform::Ref<const StageCompletedData> completed);
// Only to look at what makes the present stage hard.
platform::Task<> ShowStageModifiersPopup(ScenesController& scenes);

// The special rules of the world, or of today's tournament. Answers no, at once, where there are none.
platform::Task<bool> ShowModifiersContentPopup(ScenesController& scenes);

}  // namespace client
