/*
 * Answers a tap on a blocked tab with an error toast that carries a lock image.
 */
#include "client/screens/bars/locked_tab.h"

#include "client/ui/text/terms/term.h"
#include "client/ui/toasts/toast_provider.h"
#include "platform/scene/component_type.h"

namespace client {

// Empty because the class has no fields to be filled from a scene.
void LockedTab::Describe(platform::Description<LockedTab>&) {}

void LockedTab::OnPointerClick(const platform::PointerEvent&) {
  _needs->Toasts.RequestToShowToast(
      {.ToastType = ToastType::GeneralError, .Title = Term{"Bars/Not Now"}(), .Image = "lock"});
}

}  // namespace client
