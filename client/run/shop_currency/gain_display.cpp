#include "client/run/shop_currency/gain_display.h"

#include <algorithm>

#include "client/integration/mirrors/game_data.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/async/handles_and_taps.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void MidRunShopGainDisplayController::Describe(Description<MidRunShopGainDisplayController>& type) {
  using Self = MidRunShopGainDisplayController;
  type.Base<Targetable>()
      .Members<&Self::_order, &Self::_animator, &Self::_midRunShopCurrencyText, &Self::_entryDuration,
               &Self::_delayBeforeTextAnimationStart, &Self::_midRunShopCurrencyTextDuration>();
}

void MidRunShopGainDisplayController::Start() {
  _needs->GameData.MidRunShopCurrency()
      .Visual()
      .Subscribe([this](std::int64_t marks) { _midRunShopCurrencyText->SetParams(marks); })
      .AddTo(UntilDestroyed());
}

void MidRunShopGainDisplayController::SetViewActive(bool isActive) {
  using enum MidRunShopCurrencyGainState;
  if (isActive) {
    constexpr int OnTop = 9;
    if (_needs->Targets.IsAskedFor(TargetableType::MidRunShopCurrency).Value()) {
      _order->SetSortingOrder(CanvasSortingOrderType::GameFlowPopup, OnTop);
    } else if (IsScreenCovered(CanvasSortingOrderType::GameFlowPopup, CanvasSortingOrderType::AboveNavigationBar)) {
      _order->SetSortingOrder(CanvasSortingOrderType::AboveNavigationBar, 0);
    } else {
      _order->SetSortingOrder(CanvasSortingOrderType::FXGame, OnTop);  // the next pick covers the counter
    }
  }
  if (isActive || _animator->State() == Enter) _animator->SetState(isActive ? Enter : Exit);
}

Task<> MidRunShopGainDisplayController::AddMidRunShopCurrency(std::int32_t amount, Vector2 from) {
  TaskSource<> countBegins;
  const Task<> begun = countBegins.Task();
  ShowGain(amount, from, std::move(countBegins)).Forget();
  return begun;
}

Task<> MidRunShopGainDisplayController::ShowGain(std::int32_t amount, Vector2 from, TaskSource<> countBegins) {
  const bool wasShown = HasShowRequests().Value();
  Hold shown = ShowMidRunShopCurrency();
  VisualResource<std::int64_t>& marks = _needs->GameData.MidRunShopCurrency();
  const Hold block = marks.BlockVisualUpdate().Acquire();
  _targetValue = (_pendingGains.IsUsed() ? _targetValue : marks.Visual().Value()) + amount;
  const Hold pending = _pendingGains.Acquire();
  if (!wasShown) co_await DelaySeconds(_entryDuration);

  const auto tile = _needs->RewardTiles.CreateRewardItem({ClientRewardType::MidRunShopCurrency, amount}, GetNode());
  tile->GetNode().SetPosition(from);
  tile->FlyAndDestroy({.HolderDuringFlight = GetNode(), .CancellationToken = DestroyToken()}).Forget();
  co_await DelaySeconds(_delayBeforeTextAnimationStart);
  countBegins.Complete();
  co_await CountUp();
  constexpr float SecondsToReadTheSum = 0.7f;
  DisposeAfter(std::move(shown), SecondsToReadTheSum).Forget();
}

Task<> MidRunShopGainDisplayController::CountUp() {
  VisualResource<std::int64_t>& marks = _needs->GameData.MidRunShopCurrency();
  const auto show = [this, &marks, from = marks.Visual().Value(), count = ++_newestCountUp](float progress) {
    // The player may have spent some of them meanwhile.
    const std::int64_t to = std::min(_targetValue, marks.Data().Value());
    if (count == _newestCountUp) marks.SetOnlyVisual(from + static_cast<std::int64_t>(double{progress} * (to - from)));
  };
  co_await TweenValue(0.0f, 1.0f, _midRunShopCurrencyTextDuration, show).SetTarget(*this);
}

}  // namespace client
