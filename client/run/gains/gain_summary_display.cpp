/*
 * Runs the summary panel through one spin: it slides in, counts coins, merges the board's
 * multiplier and slides out. ResetAndShow has to come first, because it clears the sum and both
 * tickers and activates the node that Hide switches off. AddCoins and ShowEvolve both end in
 * Count, which feeds the ticker and the stage's bar. The coroutines check IsDestroyed after their
 * waits, before they touch the scene again.
 */
#include "client/run/gains/gain_summary_display.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/utils/time/game_time.h"
#include "platform/container/scope.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

Task<> GainSummaryDisplay::ResetAndShow() {
  _regularGainTicker->ResetTicker();
  _evolveGainTicker->ResetTicker();
  _totalCellCoinAdded = 0;
  ShowSign();
  // The panel is made transparent before it is activated, so nothing shows before the first step
  // of the tween.
  _group->SetAlpha(0);
  GetNode().SetActive(true);
  return Move(/*isUp=*/true);
}

void GainSummaryDisplay::AddCoins(std::int64_t amount) {
  // The sum changes before ShowSign reads it, so the colour fits the new value: 5 and then -8
  // gives -3 and the style of a loss.
  _totalCellCoinAdded += amount;
  ShowSign();
  Count(amount, _totalCellCoinAdded);
}

Task<> GainSummaryDisplay::ShowEvolve(std::int64_t evolveAmountAdded) {
  if (evolveAmountAdded == 0) co_return;
  // The tween below brings the area to height 0, so its resting place is kept here and restored
  // once it is hidden. Otherwise the next call would start from the merged position.
  const Vector2 rest = _evolveGainArea->LocalPosition();
  _evolveGainArea->SetActive(true);
  co_await _evolveGainTicker->AddAmount(evolveAmountAdded);
  co_await GameTime::DelayGameTime(_evolveBeforeMoveTime);
  if (IsDestroyed()) co_return;
  co_await GameTime::UseGameTimeScale(TweenLocalPosition(*_evolveGainArea, {rest.X, 0}, _evolveMovementTime));
  if (IsDestroyed()) co_return;
  _evolveGainArea->SetActive(false);
  _evolveGainArea->SetLocalPosition(rest);
  // Only the ticker and the bar learn of this amount. With a sum of 100 and 50 added, the ticker
  // gets 50, the bar gets 150, and _totalCellCoinAdded stays 100.
  Count(evolveAmountAdded, _totalCellCoinAdded + evolveAmountAdded);
}

Task<> GainSummaryDisplay::Hide() {
  co_await GameTime::DelayGameTime(_endDelay);
  if (IsDestroyed()) co_return;
  _gainCoinsClip.Play2D();
  co_await Move(/*isUp=*/false);
  if (!IsDestroyed()) GetNode().SetActive(false);
}

Task<> GainSummaryDisplay::Move(bool isUp) {
  // One value from 0 to 1 drives both height and opacity. Halfway, with _pixelsUp at 175, the
  // panel stands at 87.5 and is half transparent.
  const auto show = [this](float height) {
    GetNode().SetAnchoredPosition({0, height * _pixelsUp});
    _group->SetAlpha(height);
  };
  return TweenValue(isUp ? 0.0f : 1.0f, isUp ? 1.0f : 0.0f, _movementTime, show).SetTarget(*this).Wait();
}

void GainSummaryDisplay::Count(std::int64_t coins, std::int64_t total) {
  _animator->SetTrigger("Collect");
  // The ticker takes the increase, while the bar takes the whole sum. Neither is waited for, so
  // further coins can arrive while they still count.
  _regularGainTicker->AddAmount(coins).Forget();
  if (_needs->StageProgressBar) _needs->StageProgressBar->LerpPreValueProgressBar(total).Forget();
}

// A negative sum has the colour of a loss.
void GainSummaryDisplay::ShowSign() const {
  _regularGainTicker->GetNode().Get<Label>()->SetStyle(_totalCellCoinAdded < 0 ? "title MissingCurrency"
                                                                               : "title gain");
}

void GainSummaryDisplay::Describe(Description<GainSummaryDisplay>& type) {
  using Self = GainSummaryDisplay;
  type.Members<&Self::_pixelsUp, &Self::_movementTime, &Self::_endDelay, &Self::_evolveBeforeMoveTime,
               &Self::_evolveMovementTime, &Self::_group, &Self::_animator, &Self::_evolveGainArea,
               &Self::_regularGainTicker, &Self::_evolveGainTicker, &Self::_gainCoinsClip>();
}

}  // namespace client
