#pragma once

#include <functional>

#include "platform/ui/input/pointer.h"

namespace client {

// A switch of two pictures that tells of the player's changes only.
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

// Lets code follow the life of a node that it doesn't own.
class EnableStateHelper final : public platform::Component {
 public:
  struct Callbacks {
    std::function<void()> CreatedCallback = nullptr;
    std::function<void()> EnabledCallback = nullptr;
    // After the late update of the frame in which it was shown, unless it has been hidden again.
    std::function<void()> LateEnabledCallback = nullptr;
    std::function<void()> DisabledCallback = nullptr;
    std::function<void()> DestroyedCallback = nullptr;
  };

  // On an active node the first two have run when this returns. A node has one helper: a second is an error, and gives
  // the first.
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
