#include "client/ui/descriptions/linked_pictures.h"

#include "client/utils/tween/fast_tween.h"
#include "platform/ui/input/widget.h"

namespace client {

using platform::PointerEvent;

void LinkedPictures::OnPointerDown(const PointerEvent& event) {
  const auto button = GetNode().Parent()->GetInParent<platform::Widget>();
  _isButtons = static_cast<bool>(button);
  if (!button) return;
  _button = button;
  _held = LinkAt(event.Position);
  _secondsHeld = 0;
  Button().OnPointerDown(event);
}

void LinkedPictures::OnPointerUp(const PointerEvent& event) {
  _held = nullptr;
  if (_isButtons && _button) Button().OnPointerUp(event);
}

void LinkedPictures::OnPointerClick(const PointerEvent& event) {
  if (_isButtons) {
    if (_button) Button().OnPointerClick(event);
  } else if (const Link open = LinkAt(event.PressPosition)) {
    open().Forget();
  }
}

void LinkedPictures::LateUpdate() {
  if (!_held || !_button) return;
  _secondsHeld += FastTween::GetDeltaTime(true);
  if (_secondsHeld < SecondsOfHolding) return;
  const Link open = std::exchange(_held, nullptr);
  // It will not be a click any more.
  Button().OnPointerUp({});
  _button = nullptr;
  open().Forget();
}

platform::IPointerHandler& LinkedPictures::Button() const { return *_button; }

}  // namespace client
