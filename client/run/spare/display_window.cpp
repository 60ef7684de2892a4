#include "client/run/spare/display_window.h"

#include "client/ui/special_stages/display_config.h"
#include "client/utils/animation/awaitable_state.h"
#include "platform/motion/animator.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

SpecialStageDisplayModel SpecialStageDisplayModel::Create(const SpecialStageDisplayData& data) {
  return {data.RewardLocalizedName(), data.RewardIcon, data.CanAnimationBeSkipped};
}

void SpecialStageDisplayView::Describe(Description<SpecialStageDisplayView>& type) {
  type.Members<&SpecialStageDisplayView::_rewardName, &SpecialStageDisplayView::_rewardSprite,
               &SpecialStageDisplayView::_skipButton>();
}

Task<> SpecialStageDisplayView::Activate() {
  _skipButtonAction.ExecuteWhenButtonClicked(*_skipButton).AddTo(UntilDeactivated());
  return View::Activate();
}

void SpecialStageDisplayView::HandleDataInternal() {
  _rewardName->SetText(GetModel().RewardName);
  _rewardSprite->SetPicture(GetModel().RewardSprite);
}

Task<> SpecialStageDisplayController::SetData(SpecialStageDisplayModel data, bool andActivate) {
  std::exchange(_cancellationTokenSource, {}).Cancel();
  const CancellationSource skip = _cancellationTokenSource;
  co_await MonoController::SetData(data, andActivate);
  Subscription skipping;
  if (data.IsAnimationIsSkipped) skipping = GetView().SkipButtonAction().Subscribe([skip] { skip.Cancel(); });

  Animator& animator = *GetNode().Get<Animator>();
  animator.SetInteger("StateAnimator", 0);
  co_await IgnoreCancellation(AbandonOn(GetAwaitableFinishState(animator)->GetTaskPostLastUpdate(), skip.Token()));
  if (!data.IsAnimationIsSkipped)
    co_await IgnoreCancellation(AwaitFirstValue(GetView().SkipButtonAction(), skip.Token()));
  animator.SetInteger("StateAnimator", 1);
  co_await IgnoreCancellation(AbandonOn(GetAwaitableExitState(animator)->GetTaskPostLastUpdate(), skip.Token()));
}

}  // namespace client
