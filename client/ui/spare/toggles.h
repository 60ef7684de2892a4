#pragma once

#include <functional>

#include "platform/ui/input/pointer.h"

namespace client {

// A switch with two pictures. Reports only changes by the player.
class UIToggle final : public platform::Component, public platform::IPointerHandler {
 public:
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn);
  void SetUI(bool isOn);

  platform::Event<bool> ValueChangedByPlayer;

  static void Describe(platform::Description<UIToggle>& type);

 private:
  void Awake() override { SetUI(_isOn); }
  void OnPointerClick(const platform::PointerEvent&) override;

  platform::Weak<platform::Node> _onGraphic;
  platform::Weak<platform::Node> _offGraphic;
  bool _isOn = false;
};

// Calls functions when a node is enabled, disabled or destroyed, for code that doesn't own the node.
class EnableStateHelper final : public platform::Component {
 public:
  struct Callbacks {
    std::function<void()> CreatedCallback = nullptr;
    std::function<void()> EnabledCallback = nullptr;
    // Called after the late update of the frame in which the node was shown, unless it has been hidden again.
    std::function<void()> LateEnabledCallback = nullptr;
    std::function<void()> DisabledCallback = nullptr;
    std::function<void()> DestroyedCallback = nullptr;
  };

  // If the node is active, the first two functions have been called when this returns. A node can have only one helper:
  // creating a second is an error and returns the first.
  static EnableStateHelper& Create(platform::Node& target, Callbacks callbacks);
  explicit EnableStateHelper(Callbacks callbacks) : _callbacks(std::move(callbacks)) {}

 private:
  void Awake() override;
  void OnEnable() override { FollowShowing().Forget(); }
  void OnDisable() override;
  void OnDestroy() override;
  platform::Task<> FollowShowing();

  Callbacks _callbacks;
};

}  // namespace client
