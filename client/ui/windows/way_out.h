// Everything that can be closed can be closed in three ways: with its button, with a tap beside it, and with the
// phone's back button, which is Escape on a keyboard. The last two press the button, so they always do the same.
#pragma once

#include "platform/container/container.h"
#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace client {

// A component for the button that closes a screen.
class WayOut final : public platform::Component {
 public:
  // Presses the button. Returns false if something covers it.
  bool TryTake();
  // If true, the back button uses this one only if there is no other. For example, a bar's button closes a page, but
  // not a popup between the page and the bar.
  bool IsLast() const { return _isLast; }

  static void Describe(platform::Description<WayOut>& type);

 private:
  bool _isLast = false;
};

// For the area behind a popup: a tap there presses the popup's WayOut, if it has one.
class BesidePopup final : public platform::Component, public platform::IPointerHandler {
 public:
  // Doesn't count as something to tap, because the popup can also be closed in other ways.
  bool IsInteractable() const override { return false; }
  void OnPointerClick(const platform::PointerEvent& event) override;
};

// The application has one.
class WayBack final : public platform::IInitializable, public platform::IDisposable {
 public:
  void Initialize() override;
  void Dispose() override { _pressed.Dispose(); }

 private:
  platform::Subscription _pressed;
};

}  // namespace client
