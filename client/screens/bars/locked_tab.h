// Covers a tab while the tutorial or something else blocks it. If the player taps it, explains that.
#pragma once

#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace client {

class ToastProvider;

class LockedTab final : public platform::Component, public platform::IPointerHandler {
 public:
  struct Needs {
    ToastProvider& Toasts;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Doesn't count as something to tap, because a tap opens nothing.
  bool IsInteractable() const override { return false; }
  void OnPointerClick(const platform::PointerEvent& event) override;

  static void Describe(platform::Description<LockedTab>& type);

 private:
  platform::Late<Needs> _needs;
};

}  // namespace client
