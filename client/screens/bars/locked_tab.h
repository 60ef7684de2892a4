// Lies over a tab that is still locked, and tells whoever taps it when it will open.
#pragma once

#include "client/ui/scenes/navigation_tab.h"
#include "platform/ui/input/pointer.h"

namespace client {

class ClientTimeProvider;
class PlayerDataController;
class ToastProvider;
class VarnholdResourceProvider;

class LockedTab final : public platform::Component, public platform::IPointerHandler {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, PlayerDataController& playerData, ToastProvider& toasts,
              const ClientTimeProvider& clock);

  // A tap leads nowhere.
  bool IsInteractable() const override { return false; }
  void OnPointerClick(const platform::PointerEvent& event) override;

  static void Describe(platform::Description<LockedTab>& type);

 private:
  std::string WhatOpensIt() const;

  NavigationButtonType _type{};

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<ToastProvider> _toasts;
  platform::Ptr<const ClientTimeProvider> _clock;
};

}  // namespace client
