/*
 * Switches a toggle's two pictures and forwards a node's life cycle to callbacks. A tap goes
 * through SetIsOn, which refreshes the pictures, and then raises the event; calling SetIsOn from
 * code skips the event.
 */
#include "client/ui/spare/toggles.h"

#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void UIToggle::Describe(Description<UIToggle>& type) {
  type.Members<&UIToggle::_onGraphic, &UIToggle::_offGraphic, &UIToggle::_isOn>();
}

void UIToggle::SetIsOn(bool isOn) {
  // Stores the new state and compares it with the old one in one step, so setting the same state
  // again leaves the pictures alone.
  if (std::exchange(_isOn, isOn) != isOn) SetUI(isOn);
}

void UIToggle::SetUI(bool isOn) {
  _onGraphic->SetActive(isOn);
  _offGraphic->SetActive(!isOn);
}

void UIToggle::OnPointerClick(const PointerEvent&) {
  SetIsOn(!_isOn);
  ValueChangedByPlayer.SafeInvoke(_isOn);
}

EnableStateHelper& EnableStateHelper::Create(Node& target, Callbacks callbacks) {
  const Ptr<EnableStateHelper> first = target.Get<EnableStateHelper>();
  // The callbacks go in with the constructor, so they are already there when Awake runs. If a
  // helper exists, the new callbacks are dropped and the first ones stay.
  if (!first) return target.Add<EnableStateHelper>(std::move(callbacks));
  Log::Error(
      "Error:\nYou should not add this component manually. Please use the Create method to instantiate this component!",
      first);
  return *first;
}

void EnableStateHelper::Awake() {
  if (_callbacks.CreatedCallback) _callbacks.CreatedCallback();
}

Task<> EnableStateHelper::FollowShowing() {
  if (_callbacks.EnabledCallback) _callbacks.EnabledCallback();
  co_await Application::Loop().Yield(FramePhase::PostLateUpdate);
  // The node may have been hidden during the wait.
  if (IsActiveAndEnabled() && _callbacks.LateEnabledCallback) _callbacks.LateEnabledCallback();
}

void EnableStateHelper::OnDisable() {
  if (_callbacks.DisabledCallback) _callbacks.DisabledCallback();
}

void EnableStateHelper::OnDestroy() {
  if (_callbacks.DestroyedCallback) _callbacks.DestroyedCallback();
}

}  // namespace client
