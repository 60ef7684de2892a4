#include "client/ui/windows/rolling_popup.h"

#include "client/ui/fader/ui_fader.h"
#include "client/utils/async/handles_and_taps.h"
#include "platform/async/application.h"
#include "platform/device/input.h"
#include "platform/motion/animator.h"

namespace client {

namespace {

bool HasJustBeenTapped() {
  constexpr float Just = 0.3f;
  const float now = platform::Application::Loop().Seconds(platform::Clock::Real);
  return now - platform::TheInput().WhenPointerLastWentDown() < Just;
}

}  // namespace

platform::Task<> RollUp(UiFader& popup) {
  const bool goesByItself = !HasJustBeenTapped();
  const bool isVisible = popup.GetNode().Get<platform::CanvasGroup>()->Alpha() > 0;
  if (isVisible) popup.GetNode().Get<platform::Animator>()->SetTrigger("Close");
  co_await popup.HideAsync();
  if (goesByItself && isVisible) RefuseHastyTaps().Forget();
}

platform::Task<> RollingPopupView::Activate() {
  co_await DisplayStaticInfoView::Activate();
  GetNode().Get<UiFader>()->DisplayImmediate();
}

platform::Task<> RollingPopupView::Deactivate() {
  ClearScopes();  // its buttons are dead meanwhile
  if (GetNode().IsActive() && !IsDestroyed()) co_await RollUp(*GetNode().Get<UiFader>());
  co_await DisplayStaticInfoView::Deactivate();
}

}  // namespace client
