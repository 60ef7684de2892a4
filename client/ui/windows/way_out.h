// Whatever can be closed closes in three ways: by its own button, by a tap beside it, and by the phone's way back,
// which is Escape on a keyboard. The latter two press the button for the player, so they never do more than it would.
#pragma once

#include "platform/container/container.h"
#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace client {

// For the button that leads out of a screen.
class WayOut final : public platform::Component {
 public:
  // False if something lies over it.
  bool TryTake();
  // The way back takes any other first: a bar over a page leads out of that, but not out of a popup beneath the bar.
  bool IsLast() const { return _isLast; }

  static void Describe(platform::Description<WayOut>& type);

 private:
  bool _isLast = false;
};

// For what lies behind a popup: a tap there takes the popup's way out, if it has one.
class BesidePopup final : public platform::Component, public platform::IPointerHandler {
 public:
  // Nothing is lost on whoever doesn't know of it.
  bool IsInteractable() const override { return false; }
  void OnPointerClick(const platform::PointerEvent& event) override;

 private:
  void OnEnable() override;

  float _shownAt = 0;
};

// One for the application.
class WayBack final : public platform::IInitializable, public platform::IDisposable {
 public:
  void Initialize() override;
  void Dispose() override { _pressed.Dispose(); }

 private:
  platform::Subscription _pressed;
};

}  // namespace client
