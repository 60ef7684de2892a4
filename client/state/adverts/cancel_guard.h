// Covers the game while it waits for an advert. Normally the service's own screen is above it. If that closes without a
// result, the player can end the wait by tapping the guard.
#pragma once

#include <optional>

#include "platform/scene/component.h"

namespace platform {
class Button;
}

namespace client {

class AdsManager;

class AdsCancelClickGuard final : public platform::Component {
 public:
  struct Needs {
    AdsManager& Ads;
  };
  void Inject(const Needs& needs);

  // A tap cancels the token.
  platform::CancellationToken Activate();
  void Deactivate();

  static void Describe(platform::Description<AdsCancelClickGuard>& type);

 private:
  void Awake() override;
  void OnClick();

  platform::Weak<platform::Button> _button;
  std::optional<platform::CancellationSource> _cts;
};

}  // namespace client
