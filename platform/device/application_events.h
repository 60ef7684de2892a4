// What happens to the program as a whole. The host raises these; a handler's failure is logged.
#pragma once

#include "platform/core/per_application.h"
#include "platform/reactive/event.h"

namespace platform {

struct ApplicationEvents {
  Event<bool> FocusChanged;
  // True when the window is minimised and before it closes, false when it is restored; not at the launch.
  Event<bool> PauseChanged;
  // After focus-lost and pause, while all scenes are still open.
  Event<> Quitting;

  bool HasFocus = true;  // also without a window
  bool IsPaused = false;
  bool IsQuitting = false;

  // What the game may ask of the host, which acts after the frame. A restart raises none of the events, whose handlers
  // could write what they remember over a save that has just been replaced.
  bool WantsToQuit = false;
  bool WantsToRestart = false;
  bool WantsScreenAwake = false;
};

inline ApplicationEvents& TheApplicationEvents() { return PerApplication<ApplicationEvents>(); }

}  // namespace platform
