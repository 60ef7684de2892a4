/*
 * Fixes the order of steps in which a controller, its view and its subcontrollers become active
 * and inactive. Activation handles the data first, then activates the controller's own part, then
 * its children; deactivation also puts the own part before the children, and ends the
 * subscriptions last.
 */
#include "client/ui/controllers/controller.h"

#include <fmt/format.h>

#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/scene/problems.h"

namespace client {

using namespace platform;

Task<> MonoController<>::Activate() {
  if (_isActive) co_await Deactivate();
  // Set before the first wait, so that a DeactivateIfActive during the activation isn't skipped.
  _isActive = true;
  co_await HandleData();
  co_await ActivateInternal();
  for (const Weak<ISubController>& child : SubControllersForActiveInactive()) {
    if (child) co_await child->Activate();
  }
  Activated.SafeInvoke();
}

Task<> MonoController<>::Deactivate() {
  co_await DeactivateInternal();
  for (const Weak<ISubController>& child : SubControllersForActiveInactive()) {
    if (child) co_await child->Deactivate();
  }
  ClearScopes();
  Deactivated.SafeInvoke();
  _isActive = false;
}

Task<> MonoController<>::HandleData() {
  // Ends the last model's subscriptions before the new ones are made, which would otherwise pile
  // up.
  UntilHandleDataDisposable().DisposeItemsAndClear();
  co_await HandleDataInternal();
}

void ControllerOfView::Describe(Description<ControllerOfView>& type) {
  type.Members<&ControllerOfView::_view>().Tagged(Operation::Of<&ControllerOfView::Deactivate>());
}

void ControllerOfView::Check(Problems& problems) const {
  if (_view && !Fits(*_view)) problems.Add(ToString() + " has a view of the wrong kind");
}

Task<> ControllerOfView::DeactivateInternal() { return _view ? _view->Deactivate() : Task<>::CompletedTask(); }

void ControllerOfView::ReportMissingData() const {
  Log::Error(fmt::format("{0} Controller was enabled without data ({0})", GetNode().Name()), this);
}

}  // namespace client
