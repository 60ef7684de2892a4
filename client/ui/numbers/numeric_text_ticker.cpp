#include "client/ui/numbers/numeric_text_ticker.h"

#include <algorithm>
#include <cmath>

#include "client/ui/motion/first_step.h"
#include "client/utils/time/game_time.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void NumericTextTicker::Awake() {
  SetAmountInternal(_displayedBalance);
  TheLocalization().Localized.Add([this] { SetAmountInternal(_displayedBalance); }).AddTo(UntilDestroyed());
}

void NumericTextTicker::SetAmount(std::int64_t toSet, bool cancelActiveTween) {
  if (cancelActiveTween) {
    _targetBalance = toSet;
    std::exchange(_count, {}).Kill();
  }
  SetAmountInternal(toSet);
}

Task<> NumericTextTicker::TickTo(std::int64_t newValue) {
  if (std::exchange(_targetBalance, newValue) == newValue) return Task<>::CompletedTask();
  const float distance = std::abs(static_cast<float>(newValue) - static_cast<float>(_displayedBalance));
  const float seconds = GameTime::GetTimeInGameTimeScale(std::min(_maxAnimationTime, distance / _amountPerSecond));
  SetAmountInternal(Blend(_displayedBalance, newValue, FirstStep(seconds)));
  const Tween count =
      TweenTo(*this, &NumericTextTicker::DisplayedBalance, &NumericTextTicker::SetAmountInternal, newValue, seconds);
  // Kills the old tween last, because code that waits for it continues inside this call and may start another.
  std::exchange(_count, count).Kill();
  return count.Wait();
}

void NumericTextTicker::SetAmountInternal(std::int64_t toSet) {
  if (!_textOriginalTemplate) _textOriginalTemplate = _text->Text();
  _text->SetText(Format(*_textOriginalTemplate, toSet));
  _displayedBalance = toSet;
}

void NumericTextTicker::Describe(Description<NumericTextTicker>& type) {
  type.Members<&NumericTextTicker::_text, &NumericTextTicker::_amountPerSecond,
               &NumericTextTicker::_maxAnimationTime>();
}

}  // namespace client
