/*
 * Shows a button over the game during a wait and turns a tap on it into a cancelled token. The
 * guard makes itself known to the manager in Inject. Activate then creates a new token source for
 * each wait, and Deactivate hides the button and drops that source.
 */
#include "client/state/adverts/cancel_guard.h"

#include "client/state/adverts/ads_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

void AdsCancelClickGuard::Describe(platform::Description<AdsCancelClickGuard>& type) {
  type.Members<&AdsCancelClickGuard::_button>();
}

void AdsCancelClickGuard::Inject(const Needs& needs) { needs.Ads.SetCancelGuard(*this); }

void AdsCancelClickGuard::Awake() {
  _button->Clicked.Add(*this, [this] { OnClick(); }).Detach();
  Deactivate();
}

platform::CancellationToken AdsCancelClickGuard::Activate() {
  _button->GetNode().SetActive(true);
  return _cts.emplace().Token();
}

void AdsCancelClickGuard::Deactivate() {
  _button->GetNode().SetActive(false);
  _cts.reset();
}

void AdsCancelClickGuard::OnClick() {
  CrashlyticsBridge::Info("Clicked On AdsCancelClickGuard");
  if (!_cts) return CrashlyticsBridge::LogException("Clicked AdsCancelClickGuard when not active");
  // Empties _cts before Cancel runs, so code that reacts to the cancellation may call Activate or
  // Deactivate without touching the source in use here.
  std::exchange(_cts, std::nullopt)->Cancel();
}

}  // namespace client
