/*
 * Implements the lifetime that views and controllers share: subscriptions are kept in two lists,
 * one for the handled data and one for the activation. A view shows its data on activation and
 * again after a change of language, clearing the first list each time; deactivation clears both.
 */
#include "client/ui/controllers/view.h"

#include <fmt/format.h>

#include "platform/core/log.h"
#include "platform/scene/scenes.h"
#include "platform/text/localization.h"

namespace client {

using namespace platform;

ActivatedComponent::ActivatedComponent() {
  // Clears the lists at the end, because a subscription that holds its own component would otherwise keep it in memory
  // for ever.
  UntilDestroyed().Add(Subscription([scopes = _scopes] {
    // The lambda shares ownership of the lists, so they exist here whatever has happened to the
    // component's own members.
    scopes->HandleData.Dispose();
    scopes->Deactivate.Dispose();
  }));
}

void ActivatedComponent::AddToDeactivateDisposables(Subscription disposable) {
  UntilDeactivated().Add(std::move(disposable));
}

void ActivatedComponent::AddToHandleDataDisposables(Subscription disposable) {
  UntilHandleDataDisposable().Add(std::move(disposable));
}

void ActivatedComponent::ClearScopes() {
  _scopes->HandleData.DisposeItemsAndClear();
  _scopes->Deactivate.DisposeItemsAndClear();
}

void View<>::Awake() {
  // Activate sets the flag before it shows the node. If Awake runs only then, the view must not
  // hide itself again.
  if (DisableOnCreate() && ControlObjectSetActive() && !_isActive) GetNode().SetActive(false);
}

Task<> View<>::Activate() {
  if (std::exchange(_isActive, true)) Warn("enabled when already enabled");
  if (ControlObjectSetActive()) GetNode().SetActive(true);
  // Bound to the activation, so a hidden view doesn't react to a change of language.
  TheLocalization().Localized.Add([this] { HandleData(); }).AddTo(UntilDeactivated());
  HandleData();
  co_return;
}

Task<> View<>::Deactivate() {
  if (ControlObjectSetActive()) GetNode().SetActive(false);
  if (!std::exchange(_isActive, false)) Warn("disabled when not enabled");
  ClearScopes();
  co_return;
}

void View<>::HandleData() {
  UntilHandleDataDisposable().DisposeItemsAndClear();
  HandleDataInternal();
}

void View<>::Warn(std::string_view what) const {
  const Ptr<Scene> scene = Scene::Of(GetNode());
  Log::Warning(fmt::format("{} view was {} ({})", GetNode().Name(), what, scene ? scene->Name() : ""), this);
}

}  // namespace client
