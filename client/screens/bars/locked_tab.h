// Lies over a tab while the tutorial, or something on the way, keeps the player from it, and says so to whoever taps.
#pragma once

#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace client {

class ToastProvider;

class LockedTab final : public platform::Component, public platform::IPointerHandler {
 public:
  void Inject(ToastProvider& toasts) { _toasts = toasts; }

  // A tap leads nowhere.
  bool IsInteractable() const override { return false; }
  void OnPointerClick(const platform::PointerEvent& event) override;

  static void Describe(platform::Description<LockedTab>& type);

 private:
  platform::Ptr<ToastProvider> _toasts;
};

}  // namespace client
