// Pictures that tell what they stand for: a tap opens it. Where they lie on a button, as on a card that can be picked,
// the tap is the button's, and holding the picture opens it.
#pragma once

#include <functional>

#include "platform/async/task.h"
#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace platform {
class Widget;
}

namespace client {

class LinkedPictures : public platform::Component, public platform::IPointerHandler {
 public:
  static constexpr float SecondsOfHolding = 0.35f;

 protected:
  using Link = std::function<platform::Task<>()>;

  // Empty where there is nothing to tell.
  virtual Link LinkAt(platform::Vector2 point) = 0;

 private:
  void OnPointerDown(const platform::PointerEvent& event) override;
  void OnPointerUp(const platform::PointerEvent& event) override;
  void OnPointerClick(const platform::PointerEvent& event) override;
  void LateUpdate() override;
  platform::IPointerHandler& Button() const;

  platform::Weak<platform::Widget> _button;
  bool _isButtons = false;  // the present press
  Link _held;
  float _secondsHeld = 0;
};

}  // namespace client
