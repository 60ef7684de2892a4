#include "client/run/spare/icon_focus.h"

#include <algorithm>

#include "client/run/animation/move_helper.h"
#include "client/run/board/slot_spin_result.h"
#include "client/run/items/slot_item.h"
#include "client/utils/time/game_time.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/node_tweens.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

Task<> SetIconFocus(bool isFocusIn, Ref<const SlotSpinResult> result, std::vector<Weak<BaseItem>> toSetFocus) {
  constexpr float FadeDuration = 0.15f, FadeOpacity = 0.5f, MaxTimeScaleToRun = 2;
  if (GameTime::TimeScale() > MaxTimeScaleToRun) co_return;
  co_await Application::Loop().NextFrame();
  std::vector<Task<>> tweens;
  const float scale = isFocusIn ? 1.1f : 1;
  for (const Weak<BaseItem>& item : toSetFocus) {
    if (!item) continue;
    KillTweensOf(item->Icon().GetNode());
    tweens.push_back(
        SetupTween(TweenScale(item->Icon().GetNode(), {scale, scale, scale}, FadeDuration), Ease::OutQuad));
  }
  for (const Weak<BaseItem> symbol : result->SlotItems) {
    if (!symbol) continue;
    Graphic& icon = symbol->Icon();
    const bool isDimmed = isFocusIn && std::ranges::count(toSetFocus, symbol) == 0;
    const Color color = icon.Color().WithAlpha(isDimmed ? FadeOpacity : 1);
    KillTweensOf(icon);
    tweens.push_back(
        SetupTween(TweenTo(icon, &Graphic::Color, &Graphic::SetColor, color, FadeDuration), Ease::OutQuad));
  }
  co_await WhenAll(std::move(tweens));
}

}  // namespace client
