#include "client/ui/windows/rolling_popup.h"

#include "client/ui/fader/ui_fader.h"
#include "platform/motion/animator.h"

namespace client {

platform::Task<> RollUp(UiFader& popup) {
  const bool isVisible = popup.GetNode().Get<platform::CanvasGroup>()->Alpha() > 0;
  if (isVisible) popup.GetNode().Get<platform::Animator>()->SetTrigger("Close");
  return popup.HideAsync();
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
