/*
 * Closes a popup with its animation and fade, and holds off taps afterwards if no tap caused the
 * closing. RollingPopupView displays its popup at once on activation, and runs RollUp before the
 * base class deactivates it.
 */
#include "client/ui/windows/rolling_popup.h"

#include "client/ui/fader/ui_fader.h"
#include "client/utils/async/handles_and_taps.h"
#include "platform/async/application.h"
#include "platform/core/per_application.h"
#include "platform/motion/animator.h"
#include "platform/ui/input/pointer.h"

namespace client {

namespace {

// True for less than 0.3 seconds after the last answered tap: one answered at 10.0 still counts at
// 10.2, but not at 10.4.
bool WasAskedFor() {
  constexpr float LongestAnswer = 0.3f;
  const float answered = platform::PerApplication<platform::Pointer>().WhenLastAnswered();
  return platform::Application::Loop().Seconds(platform::Clock::Real) < answered + LongestAnswer;
}

}  // namespace

platform::Task<> RollUp(UiFader& popup) {
  // Must be found out before the fade, during which the tap could become too old to count.
  const bool goesByItself = !WasAskedFor();
  const bool isVisible = popup.GetNode().Get<platform::CanvasGroup>()->Alpha() > 0;
  if (isVisible) popup.GetNode().Get<platform::Animator>()->SetTrigger("Close");
  co_await popup.HideAsync();
  if (goesByItself && isVisible) RefuseLateTaps().Forget();
}

platform::Task<> RollingPopupView::Activate() {
  co_await DisplayStaticInfoView::Activate();
  GetNode().Get<UiFader>()->DisplayImmediate();
}

platform::Task<> RollingPopupView::Deactivate() {
  ClearScopes();  // its buttons don't work from now on
  // A popup that is inactive or destroyed has nothing to roll up, but the base class is still
  // deactivated.
  if (GetNode().IsActive() && !IsDestroyed()) co_await RollUp(*GetNode().Get<UiFader>());
  co_await DisplayStaticInfoView::Deactivate();
}

}  // namespace client
