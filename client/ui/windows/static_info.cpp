/*
 * Leads a tap on any of the view's close buttons through one signal to the controller, which then
 * closes the popup.
 */
#include "client/ui/windows/static_info.h"

#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

// Connects the buttons for one activation only. Otherwise a popup that is opened twice would
// report each tap twice.
platform::Task<> DisplayStaticInfoView::Activate() {
  _closeClicked.ExecuteWhenAnyButtonClicked(_closeButtons).AddTo(UntilDeactivated());
  return View::Activate();
}

void DisplayStaticInfoView::Describe(platform::Description<DisplayStaticInfoView>& type) {
  type.Members<&DisplayStaticInfoView::_closeButtons>();
}

platform::Task<> DisplayStaticInfoController::ActivateInternal() {
  GetView().CloseClicked().Subscribe([this] { OnCloseClicked(); }).AddTo(UntilDeactivated());
  return MonoController::ActivateInternal();
}

}  // namespace client
