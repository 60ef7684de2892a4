#include "client/ui/overlays/blur.h"

#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void BlurTextureGenerator::Describe(Description<BlurTextureGenerator>& type) {
  type.Members<&BlurTextureGenerator::_blurDisplayImage, &BlurTextureGenerator::_fadeValue,
               &BlurTextureGenerator::_durationToFadeIn, &BlurTextureGenerator::_durationToFadeOut>();
}

void BlurTextureGenerator::OnEnable() {
  SwitchToBlur(false);
  _needs->Blur.ShouldBlurBackground()
      .Subscribe([this](bool show) { ShowOrHideBlurImage(show); })
      .AddTo(UntilDisabled());
}

void BlurTextureGenerator::ShowOrHideBlurImage(bool show) {
  _blurTransition.Kill();
  if (show) {
    // Removes the picture of an interrupted fade-out.
    SwitchToBlur(false);
    SwitchToBlur(true);
  }
  const float from = show ? 0 : _fadeValue;
  const float to = show ? _fadeValue : 0;
  const float seconds = show ? _durationToFadeIn : _durationToFadeOut;
  _blurDisplayImage->SetAlpha(seconds == 0 ? to : from);
  _blurTransition = TweenValue(from, to, seconds, [this](float alpha) { _blurDisplayImage->SetAlpha(alpha); })
                        .SetTarget(*this)
                        .OnComplete([this, show] { SwitchToBlur(show); });
}

}  // namespace client
