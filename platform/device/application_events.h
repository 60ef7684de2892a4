// Events of the whole program. The host raises them. If a handler fails, that is logged.
#pragma once

#include "platform/core/per_application.h"
#include "platform/reactive/event.h"

namespace platform {

struct ApplicationEvents {
  Event<bool> FocusChanged;
  // True when the window is minimised and before it closes. False when it is restored. Not raised at the start.
  Event<bool> PauseChanged;
  // Raised after the events for losing the focus and for the pause, while all scenes are still open.
  Event<> Quitting;

  bool HasFocus = true;  // also true without a window
  bool IsPaused = false;
  bool IsQuitting = false;

  // Requests of the game to the host, which handles them after the frame. A restart raises none of the events above,
  // because their handlers could overwrite a save that has just been replaced.
  bool WantsToQuit = false;
  bool WantsToRestart = false;
  bool WantsScreenAwake = false;
};

inline ApplicationEvents& TheApplicationEvents() { return PerApplication<ApplicationEvents>(); }

}  // namespace platform
