// Popups that say what is special about the present stage and its world.
#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;
struct StageCompletedData;

// Announces the stage after the completed one. Its rewards and curses then fly to their places.
platform::Task<> ShowStageModifiersPopup(ScenesController& scenes, platform::Ref<const StageCompletedData> completed);
// Shows only what makes the present stage hard.
platform::Task<> ShowStageModifiersPopup(ScenesController& scenes);

// Shows the special rules of the world or of today's tournament. If there are none, returns false at once.
platform::Task<bool> ShowModifiersContentPopup(ScenesController& scenes);

}  // namespace client
