#include "client/ui/progress/progress_bar.h"

#include <cmath>

#include "client/integration/mirrors/player_data.h"
#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"

namespace client {

using namespace platform;

void ProgressBarView::Describe(Description<ProgressBarView>& type) {
  type.Members<&ProgressBarView::_levelIsIndex, &ProgressBarView::_slider, &ProgressBarView::_speed,
               &ProgressBarView::_levelUpEffect, &ProgressBarView::_clickArea, &ProgressBarView::_progressBarText,
               &ProgressBarView::_progressBarLevelText>()
      .Tagged(Optional{"_levelUpEffect"})
      .Tagged(Optional{"_clickArea"})
      .Tagged(Optional{"_progressBarText"})
      .Tagged(Optional{"_progressBarLevelText"});
}

Task<> ProgressBarView::Activate() {
  co_await View::Activate();
  if (_clickArea) _clickAction.ExecuteWhenButtonClicked(*_clickArea).AddTo(UntilDeactivated());
}

void ProgressBarView::ResetProgressBar() {
  ++_requestIndex;
  _lastLevel.reset();
  _lastProgressBarItem.reset();
  _tweener.Kill();
}

Task<> ProgressBarView::SetDataInternal() {
  const auto isOvertaken = [this, request = ++_requestIndex] { return request != _requestIndex || IsDestroyed(); };
  for (const ProgressBarModelItem& item : std::vector(GetModel().ProgressBarItems)) {
    if (isOvertaken()) co_return;
    co_await SyncLevelText(item.CurrentLevel);
    if (isOvertaken()) co_return;
    co_await ShowProgress(item);
  }
}

Task<> ProgressBarView::SyncLevelText(std::int32_t level) {
  const bool hasChanged = std::exchange(_lastLevel, level).value_or(level) != level;
  _isMaxLevel.Set(GetModel().IsMaxLevel && GetModel().IsMaxLevel(level));
  if (_progressBarLevelText) _progressBarLevelText->SetParams(level + (_levelIsIndex ? 1 : 0));
  if (!hasChanged) co_return;

  co_await ShowLevelUpEffect();
  if (const ProgressBarModel::LevelUp onLevelUp = GetModel().OnLevelUp; onLevelUp && !IsDestroyed())
    co_await onLevelUp(level);
}

Task<> ProgressBarView::ShowProgress(ProgressBarModelItem item) {
  _lastProgressBarItem = item;
  _tweener.Kill();
  SyncProgress(static_cast<float>(item.ProgressStart), item.ProgressMax);
  _tweener = TweenValue(static_cast<float>(item.ProgressStart), static_cast<float>(item.ProgressEnd), _speed,
                        [this, item](float value) { SyncProgress(value, item.ProgressMax); })
                 .SetTarget(*this);
  return _tweener.Wait();
}

void ProgressBarView::SyncProgress(float value, std::int32_t barMax) {
  _slider->SetValue(barMax > 0 ? value / static_cast<float>(barMax) : 1);
  if (_progressBarText) _progressBarText->SetParams(static_cast<std::int64_t>(value), barMax);
}

Task<> ProgressBarView::ShowLevelUpEffect() {
  if (_nextShowLevelUpEffect.IsCompleted() || _currentShowLevelUpEffect.IsCompleted()) {
    _currentShowLevelUpEffect = _nextShowLevelUpEffect;
    _nextShowLevelUpEffect = PlayLevelUpEffectAfter(_currentShowLevelUpEffect);
  }
  return _nextShowLevelUpEffect;
}

Task<> ProgressBarView::PlayLevelUpEffectAfter(Task<> earlier) {
  co_await earlier.End();
  if (!_levelUpEffect || !_levelUpEffect->GetNode().IsActive()) co_return;
  _levelUpEffect->SetTrigger("LevelUp");
  if (const AwaitableMark enter = GetAwaitableEnterState(*_levelUpEffect)) co_await *enter;
}

Task<> ProgressBarController::ContinueTo(LevelAndProgress end, ProgressBarModel::LevelTest isMaxLevel,
                                         const ProgressBarModel::MaxOfLevel& levelToMax,
                                         ProgressBarModel::LevelUp levelUpCallback) {
  const std::optional<ProgressBarModelItem>& last = GetView().GetCurrentState();
  return SetData(last ? ProgressBarModel::Create({last->CurrentLevel, last->ProgressStart}, end, std::move(isMaxLevel),
                                                 levelToMax, std::move(levelUpCallback))
                      : ProgressBarModel::CreateStatic(end, std::move(isMaxLevel), levelToMax),
                 /*andActivate=*/false);
}

void ExperienceProgressBarLerp::SetValues(std::int32_t currentLevel, std::int64_t currentExperience,
                                          std::int64_t maxBarValue) {
  _playerData.PlayerLevelIndex().SetOnlyVisual(currentLevel);
  _playerData.PlayerExperience().SetOnlyVisual(currentExperience);
  _playerData.PlayerExperienceToLevelUp().SetOnlyVisual(maxBarValue);
}

Task<> ExperienceProgressBarLerp::ShowProgress(float speed, ProgressBarModel model) {
  if (!_tween.IsActive() && !model.ProgressBarItems.empty()) {
    const ProgressBarModelItem& first = model.ProgressBarItems.front();
    SetValues(first.CurrentLevel, first.ProgressStart, first.ProgressMax);
  }
  for (const ProgressBarModelItem& item : model.ProgressBarItems) co_await ShowProgress(speed, item);
}

Task<> ExperienceProgressBarLerp::ShowProgress(float speed, ProgressBarModelItem item) {
  _tween.Kill();
  _tween =
      TweenValue(static_cast<float>(item.ProgressStart), static_cast<float>(item.ProgressEnd), speed,
                 [this, item](float value) { SetValues(item.CurrentLevel, std::llrint(value), item.ProgressMax); });
  return _tween.Wait();
}

}  // namespace client
