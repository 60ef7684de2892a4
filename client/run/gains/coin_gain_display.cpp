/*
 * Shows the coins of one gain at its place, lets multipliers raise them, and then hands the sum to
 * the summary. Display starts a showing and either collects by itself after a time or leaves that
 * to ManualCollect. Both ways end in Collect, which gives the display back and adds the coins. The
 * amount and the multiplier are kept apart, and Coins joins them whenever a number is needed.
 */
#include "client/run/gains/coin_gain_display.h"

#include <algorithm>
#include <cmath>

#include "client/run/gains/gain_summary_display.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/time/game_time.h"
#include "engine/foundations/math_utils.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

void CoinGainDisplay::Inject(const Needs& needs) {
  _needs = needs;
  _summary = _needs->Summary;
}

// Sets all the state of a showing anew, so nothing remains from an earlier one. The format must be
// set before ShowCoins, and the text before Place, which measures it.
Task<> CoinGainDisplay::Display(Vector2 position, std::int64_t amount, const Showing& showing) {
  _format = showing.Format;
  _amount = amount;
  _multiplier = 1;
  _timesAddedMultiplierWhileDisplaying = 0;
  ShowCoins();
  Place(position, showing.Room);
  // Without a display time the text stays until ManualCollect is called.
  if (!(showing.DisplayTime > 0)) return Task<>::CompletedTask();
  return Collect(showing.DisplayTime, showing.CollectTime, showing.IsInAutoSpin);
}

// Moves the text away from the edge of the screen, so that all of it is visible.
void CoinGainDisplay::Place(Vector2 position, Vector2 room) const {
  const float width = MeasureContent(*_body, 0).Preferred;
  // Shrinks to fit the room but never enlarges. A text 400 wide in a room 200 wide gets a scale of
  // 0.5, if the height allows it.
  const float scale = std::min({1.0f, room.X / width, room.Y / GetNode().Size().Y});
  GetNode().SetLocalScale({scale, scale, 1});
  const Rect screen = GetNode().Parent()->WorldRect();
  // Half of the scaled width, so 100 for a text of 200. The limit to the screen's width keeps the
  // lower bound of the clamp from passing the upper one; a wider text ends up in the middle.
  const float margin = std::min(scale * width, screen.Size().X) / 2;
  GetNode().SetPosition({std::clamp(position.X, screen.Min().X + margin, screen.Max().X - margin), position.Y});
}

Task<> CoinGainDisplay::AddMultiplier(float multiplier) {
  // The animation starts at once and the number changes after the wait, so that the two can be
  // matched by the configured time. Multipliers add up as a product: 2 and then 3 give 6.
  _animator->SetInteger("TimesChangedValue", ++_timesAddedMultiplierWhileDisplaying);
  co_await DelaySeconds(_waitTimeBeforeShowValueChangeValue);
  _multiplier *= multiplier;
  if (!IsDestroyed()) ShowCoins();
}

Task<> CoinGainDisplay::ManualCollect(float collectTime, bool isInAutoSpin) {
  // Tells the animator that no more changes follow, which matters only if there was one.
  if (_timesAddedMultiplierWhileDisplaying > 0)
    _animator->SetInteger("TimesChangedValue", FinishedDisplayValueIndicator);
  return Collect(0, collectTime, isInAutoSpin);
}

void CoinGainDisplay::ShowRiseDisplayAnimation() const { _animator->SetTrigger("Rise"); }

Task<> CoinGainDisplay::Collect(float displayTime, float collectTime, bool isInAutoSpin) {
  co_await GameTime::DelayGameTime(displayTime);
  // In auto spin the flight is left out and the coins reach the summary right after the display
  // time.
  if (!IsDestroyed() && !isInAutoSpin) {
    _animator->SetTrigger("Fly");
    co_await GameTime::UseGameTimeScale(TweenPosition(GetNode(), _summary->GetNode().Position(), collectTime))
        .SetEase(Ease::InQuad);
  }
  if (IsDestroyed()) co_return;
  // Computed after the waits, so a multiplier applied during them still counts, and before
  // Despawn, after which this display's state shouldn't be relied on.
  const std::int64_t coins = Coins();
  _needs->Displays.Despawn(*this);
  _summary->AddCoins(coins);
}

std::int64_t CoinGainDisplay::Coins() const {
  if (_multiplier == 1) return _amount;  // a float couldn't hold all of its digits
  // Rounds up: 5 coins times 1.5 are 7.5 and become 8. A loss of 5 becomes -7, as rounding up goes
  // towards zero there.
  return engine::CutToWhole<std::int64_t>(std::ceil(_multiplier * static_cast<float>(_amount)));
}

void CoinGainDisplay::ShowCoins() const {
  // A loss isn't put into the format, because it has a sign already.
  _text->SetText(Format(Coins() < 0 ? "{0}" : _format, FormatNumber(Coins(), "N0")));
}

void CoinGainDisplay::Describe(Description<CoinGainDisplay>& type) {
  type.Members<&CoinGainDisplay::_body, &CoinGainDisplay::_text, &CoinGainDisplay::_animator,
               &CoinGainDisplay::_waitTimeBeforeShowValueChangeValue>();
}

}  // namespace client
