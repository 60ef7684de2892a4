// One blurred background that all scenes share. It is visible while at least one of them holds it.
#pragma once

#include "client/utils/data/shared_resource_access.h"
#include "platform/motion/tween.h"
#include "platform/ui/backdrop.h"

namespace client {

class BlurTextureRequestController {
 public:
  platform::Hold AcquireBlur() { return _blurredSharedResourceAccess.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> ShouldBlurBackground() const {
    return _blurredSharedResourceAccess.OnSharedResourceAccessStatusChange();
  }

 private:
  SharedResourceAccess _blurredSharedResourceAccess;
};

// Fades a Backdrop below its own node in and out. The Backdrop takes a new picture each time it appears.
class BlurTextureGenerator final : public platform::Component {
 public:
  struct Needs {
    BlurTextureRequestController& Blur;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<BlurTextureGenerator>& type);

 private:
  void OnEnable() override;
  void ShowOrHideBlurImage(bool show);
  void SwitchToBlur(bool toBlur) { _blurDisplayImage->GetNode().SetActive(toBlur); }

  platform::Weak<platform::Backdrop> _blurDisplayImage;
  float _fadeValue = 1;
  float _durationToFadeIn = 0.1f;
  float _durationToFadeOut = 0.1f;

  platform::Late<Needs> _needs;
  platform::Tween _blurTransition;
};

}  // namespace client
