/*
 * Moves numbers and letters on screen in step with a share between 0 and 1. Both components work
 * in LateUpdate and remember what they last showed, so that the label is touched only when the
 * result changes. ShowSubText takes its share either from its own clock or from a field that an
 * animation writes, and its skip button jumps ahead in both cases.
 */
#include "client/ui/text/effects.h"

#include <algorithm>
#include <cmath>

#include "client/ui/text/text.h"
#include "client/utils/extensions/value_extensions.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/characters.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using platform::Description;
using platform::Log;

void TwoValuesSliderText::SetData(std::int64_t from, std::int64_t to) {
  _from = from;
  _to = to;
  UpdateText();
}

void TwoValuesSliderText::UpdateText() {
  const auto from = static_cast<float>(_from), to = static_cast<float>(_to);
  // The clamp keeps the number between both ends even if the animation overshoots. From 100 to
  // 300, a value of 0.25 gives 150.
  float number = from + (to - from) * std::clamp(_value, 0.0f, 1.0f);
  if (_round) number = std::nearbyint(number);
  // Stores the new number and compares it with the old one. At first `_shown` is empty, which
  // differs from any number, so the text is set at least once.
  if (std::exchange(_shown, number) != number) _text->SetParams(number);
  // Publishes the raw share, neither clamped nor turned into the number that is shown.
  _valueChanged.Set(_value);
}

void TwoValuesSliderText::Describe(Description<TwoValuesSliderText>& type) {
  type.Members<&TwoValuesSliderText::_text, &TwoValuesSliderText::_value, &TwoValuesSliderText::_round>();
}

void ShowSubText::Awake() {
  if (!_autoRun && !_animator) Log::Error("ShowSubText: Animator must be set when AutoRun is disabled", this);
  _skipToEndButton->Clicked.Add([this] { SkipToEnd(); }).AddTo(UntilDestroyed());
}

void ShowSubText::OnEnable() {
  // Without this, a share equal to the last one before hiding would end LateUpdate early, and the
  // visible characters would not be set again.
  _percentageCurrentValue.reset();
  _currentTimeValue = 0;
}

void ShowSubText::LateUpdate() {
  float shown = _percentage;
  if (_autoRun) {
    const float elapsed = platform::Application::Loop().DeltaSeconds(platform::Clock::Scaled);
    _currentTimeValue = std::min(_currentTimeValue + elapsed, _duration);
    // With a duration of 2, half a second gives 0.25. A duration of 0 shows the whole text at once
    // and avoids the division.
    shown = _duration > 0 ? _currentTimeValue / _duration : 1;
  }

  platform::Node& skip = _skipToEndButton->GetNode();
  // Comes before the early return below, so the button is checked even in frames where the share
  // stays the same.
  if (shown > SkipPercentageValue && _autoRun) {
    skip.SetActive(false);
  } else if (shown > SkipPercentageValue && skip.IsActiveSelf()) {
    Log::Error(
        "ShowSubText: SkipToEndButton should be hidden when percentage is above 95%ת but it's not. the main tutorial "
        "step animator should take care of it.",
        this);
  }

  // Saves counting the characters again for the same share. Otherwise 40 characters at 0.25 show
  // 10.
  if (_percentageCurrentValue && Approximately(*_percentageCurrentValue, shown)) return;
  _percentageCurrentValue = shown;
  // Tags are counted as characters, so a text with tags is complete a little early.
  _text->SetVisibleCharacters(
      static_cast<int>(std::lrint(static_cast<float>(platform::CodePointsIn(_text->Text())) * shown)));
}

void ShowSubText::SkipToEnd() {
  if (_autoRun) {
    _percentage = 1;
    // The next LateUpdate caps the time at the duration and so gets a share of 1.
    _currentTimeValue = _duration;
  } else {
    // Moves only the animation; the text follows once the animation has written `_percentage`.
    _animator->SetCurrentAnimationNormalizedTime(SkipPercentageValue);
  }
  _skipToEndButton->GetNode().SetActive(false);
}

void ShowSubText::Describe(Description<ShowSubText>& type) {
  type.Members<&ShowSubText::_text, &ShowSubText::_autoRun, &ShowSubText::_animator, &ShowSubText::_skipToEndButton,
               &ShowSubText::_duration, &ShowSubText::_percentage>()
      .Tagged(platform::Optional{"_animator"});
}

}  // namespace client
