/*
 * Asks the platform to keep the screen on, and withdraws that after a time without touches. A
 * single instance stays, on a node that outlives scenes. Update and the end of a pause record the
 * last touch, while a routine compares that time with the clock in each frame.
 */
#include "client/utils/scene/screen_timeout_manager.h"

#include "platform/async/application.h"
#include "platform/device/application_events.h"
#include "platform/device/input.h"

namespace client {

using namespace platform;

namespace {

struct LiveScreenTimeoutManager {
  Weak<ScreenTimeoutManager> Instance;
};

}  // namespace

void ScreenTimeoutManager::Awake() {
  Weak<ScreenTimeoutManager>& instance = PerApplication<LiveScreenTimeoutManager>().Instance;
  // A later instance destroys its whole node and leaves the first one in charge.
  if (instance) return GetNode().Destroy();
  instance = this;
  GetNode().DontDestroyOnLoad();
  UntilDestroyed().Add(TheApplicationEvents().PauseChanged.Add([this](bool isPaused) {
    // Coming back from a pause counts as a touch, so the full time starts again.
    if (!isPaused) NoteTouch();
  }));
  KeepAwake();
}

void ScreenTimeoutManager::Update() {
  if (TheInput().IsPointerHeld()) NoteTouch();
}

void ScreenTimeoutManager::NoteTouch() {
  _lastTouchTime = Application::Loop().Seconds(Clock::Scaled);
  // A running routine reads the new time by itself. Only after it has ended must another be
  // started.
  if (_currentSleepTimeoutType == SleepTimeoutType::SystemSetting) KeepAwake();
}

void ScreenTimeoutManager::KeepAwake() {
  Apply(SleepTimeoutType::NeverSleep);
  // Ends an earlier wait, so that no two routines run side by side.
  StopAllRoutines();
  StartRoutine(AwaitInactivity());
}

void ScreenTimeoutManager::Apply(SleepTimeoutType type) {
  _currentSleepTimeoutType = type;
  TheApplicationEvents().WantsScreenAwake = type == SleepTimeoutType::NeverSleep;
}

// After a touch at 100 seconds, this waits until 160. A touch at 130 moves the end to 190 without
// a restart.
Routine ScreenTimeoutManager::AwaitInactivity() {
  while (Application::Loop().Seconds(Clock::Scaled) < _lastTouchTime + MaxAllowedNoInputTime) co_yield NextFrame();
  Apply(SleepTimeoutType::SystemSetting);
}

}  // namespace client
