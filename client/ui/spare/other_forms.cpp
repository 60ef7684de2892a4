/*
 * Implements the steps that composite views and plain controllers go through. CompositeView starts
 * the same step on each view that is set and finishes when all of them have. Controller<> handles
 * its data before it reports activation, and empties both disposal lists before it reports
 * deactivation.
 */
#include "client/ui/spare/other_forms.h"

#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void CompositeView::Describe(Description<CompositeView>& type) { type.Members<&CompositeView::_subViews>(); }

Task<> CompositeView::Deactivate() {
  ClearScopes();
  return ForAll(&IView::Deactivate);
}

Task<> CompositeView::ForAll(Task<> (IView::*step)()) {
  std::vector<Task<>> steps;
  for (const Weak<View<>>& view : _subViews) {
    if (view) steps.push_back(((*view).*step)());
  }
  return WhenAll(std::move(steps));
}

Task<> Controller<>::Activate() {
  HandleData();
  Activated.SafeInvoke();
  co_return;
}

Task<> Controller<>::Deactivate() {
  _handleDataDisposable.DisposeItemsAndClear();
  DeactivatedDisposables.DisposeItemsAndClear();
  Deactivated.SafeInvoke();
  co_return;
}

void Controller<>::HandleData() {
  // Drops what the previous data registered, so that handling data repeatedly doesn't pile up
  // subscriptions.
  _handleDataDisposable.DisposeItemsAndClear();
  HandleDataInternal();
}

}  // namespace client
