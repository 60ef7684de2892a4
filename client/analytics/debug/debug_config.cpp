/*
 * Lets the player switch debug mode by tapping a button several times, and shows extra buttons
 * while it is on. The canvas counts the taps and raises DebugModeRequestChange. The controller
 * then flips its property and saves it, and its subscription tells the canvas what to show.
 */
#include "client/analytics/debug/debug_config.h"

#include "client/analytics/debug/debug_switches.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

void DebugConfigCanvas::Describe(platform::Description<DebugConfigCanvas>& type) {
  type.Members<&DebugConfigCanvas::_button, &DebugConfigCanvas::_devModeIndicator,
               &DebugConfigCanvas::_buttonsContainer, &DebugConfigCanvas::_buttonPrefab>();
}

void DebugConfigCanvas::Awake() {
  _button->Clicked.Add([this] { CountTap(); }).AddTo(UntilDestroyed());
}

void DebugConfigCanvas::CountTap() {
  // Uses real time, because popups stop the game's clock.
  const auto now = platform::Application::Loop().Time(platform::Clock::Real);
  // The time runs from the first tap, not from the previous one. If ClicksTime were 2 s, taps at 0
  // s and 1.9 s would count together, and one at 2 s would start a new series as its first tap.
  if (!_firstTapTime || now - *_firstTapTime >= ClicksTime) {
    _firstTapTime = now;
    _taps = 0;
  }
  // Compares for equality, so that further taps in the same series don't ask for another change.
  if (++_taps == ClicksAmount) DebugModeRequestChange.Invoke();
}

void DebugConfigCanvas::ShowDebugMode(bool isDebugMode) {
  _devModeIndicator->SetActive(isDebugMode);
  _buttonsContainer->SetActive(isDebugMode);
}

// The returned subscription stands for the button: when it ends, the handler is removed and the
// node is destroyed. The caller must keep it for as long as the button is needed.
platform::Subscription DebugConfigCanvas::AddButton(std::string title, std::function<void()> onClick) {
  platform::Button& button = _buttonPrefab.Instantiate(*_buttonsContainer);
  // Inactive labels are included, because the container is hidden while debug mode is off. The
  // prefab must contain a label.
  button.GetNode().GetInChildren<platform::Label>(platform::Inactive::Include)->SetText(std::move(title));
  platform::DisposalList registration;
  button.Clicked.Add(std::move(onClick)).AddTo(registration);
  // Held weakly, because the node may be destroyed before the subscription ends.
  registration.Add(platform::Subscription([node = platform::Weak<platform::Node>(button.GetNode())] {
    if (node) node->Destroy();
  }));
  return std::move(registration).AsSubscription();
}

void DebugConfigController::Describe(platform::Description<DebugConfigController>& type) {
  type.Base<SingletonBase>().Members<&DebugConfigController::_debugConfigCanvas>();
}

void DebugConfigController::InternalInit() {
  _debugConfigCanvas->DebugModeRequestChange
      .Add([this] {
        _isDebugMode.Set(!_isDebugMode.Value());
        // Saves the value after the flip, so that the next start begins in the mode chosen last.
        _savedIsDebugMode.Set(_isDebugMode.Value());
      })
      .AddTo(UntilDestroyed());
  // Restored before the subscription below, so that the canvas starts with the saved mode and not
  // with the property's initial value.
  _isDebugMode.Set(_savedIsDebugMode.Value());
  _isDebugMode.Subscribe([this](bool isOn) { _debugConfigCanvas->ShowDebugMode(isOn); }).AddTo(UntilDestroyed());
}

platform::Subscription DebugConfigController::AddButton(std::string title, std::function<void()> onClick) {
  return _debugConfigCanvas->AddButton(std::move(title), std::move(onClick));
}

void DebugConfigController::SetOverrideLoginIds(bool isOverriding) {
  _needs->OverrideIds.SetOverrideLoginIds(isOverriding);
}

}  // namespace client
