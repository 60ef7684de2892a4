/*
 * Puts some symbols of the board in front by fading the others and enlarging the chosen pictures,
 * and later undoes both. FocusOn and EndFocus each go through all the board's symbols and start
 * short tweens without waiting for them. No state is kept between the two calls.
 */
#include "client/run/animation/icon_focus.h"

#include <algorithm>

#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/utils/time/game_time.h"
#include "platform/motion/node_tweens.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

namespace {

constexpr float FadeSeconds = 0.15f;

// A picture that already has the right size is left alone, so its running tweens aren't killed.
// Otherwise the old tweens go first, or a focus and its end would pull at the same scale.
void Resize(const SlotItem& symbol, float scale) {
  Node& picture = symbol.Icon().GetNode();
  if (picture.LocalScale().X == scale) return;
  KillTweensOf(picture);
  GameTime::UseGameTimeScale(TweenScale(picture, {scale, scale, scale}, FadeSeconds)).SetEase(Ease::OutQuad);
}

}  // namespace

void FocusOn(const SlotMachine& board, const std::vector<Weak<SlotItem>>& symbols) {
  // The smaller the cells, the more they need it.
  constexpr float Opacity = 0.4f, GrowthOnASmallBoard = 0.08f, MaxTimeScaleToRun = 2;
  // A speed of exactly 2 still shows the focus. An empty `symbols` would fade the whole board to
  // 0.4.
  if (GameTime::TimeScale() > MaxTimeScaleToRun) return;
  for (const Weak<SlotItem>& symbol : board.Symbols()) {
    const bool isInFront = std::ranges::count(symbols, symbol) > 0;
    symbol->FadeTo(isInFront ? 1 : Opacity, FadeSeconds).Forget();
    // With a scale change of 1 the picture grows to 1.08, with 0.5 to 1.16.
    Resize(*symbol, isInFront ? 1 + GrowthOnASmallBoard / symbol->GetApproximateScaleChangeFrom3x3Board() : 1);
  }
}

// Has no check of the speed, unlike FocusOn: the game may have become faster since, and faded
// symbols must still come back.
void EndFocus(const SlotMachine& board) {
  for (const Weak<SlotItem>& symbol : board.Symbols()) {
    symbol->FadeTo(1, FadeSeconds).Forget();
    Resize(*symbol, 1);
  }
}

}  // namespace client
