// Lies over the game while an advert is awaited. The service's own screen covers it; if that goes without a word, a tap
// on the guard ends the wait.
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
  void Inject(AdsManager& adsManager);

  // The token is cancelled by a tap.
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
