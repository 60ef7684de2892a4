/*
 * Shows the level and experience of the chests on a progress bar and slides it to new values. When
 * enabled, the bar is set to the Visual values without following them yet; a slide then heads for
 * the Data values. With _follows set, changes of the Visual values start a slide; without it, the
 * bar moves on only when SlideToDataValues is called.
 */
#include "client/ui/chests/gacha_progress_bar.h"

#include "client/contracts/screens/chests.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/chests/gacha_level.h"
#include "client/ui/progress/progress_bar.h"
#include "client/utils/async/pause.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/premium_shop.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using GachaBar = GachaProgressBarController;

// Levels count from 0 and each entry leads to the next level, so the number of entries is itself
// the last index: 4 entries give levels 0 to 4.
std::int32_t LastGachaLevelIndex(const VarnholdResourceProvider& resourceProvider) {
  return static_cast<std::int32_t>(resourceProvider.GetGameConfig().Data().PremiumShopConfig->XpToLevelUp.size());
}

void GachaBar::Describe(Description<GachaBar>& type) {
  type.Members<&GachaBar::_progressBarController, &GachaBar::_lastLevel, &GachaBar::_follows>();
}

ProgressBarModel::LevelTest GachaBar::IsMaxLevel() const {
  // Captures the number and not the component, so the bar can keep the test for as long as it
  // likes.
  return [last = LastGachaLevelIndex(_needs->Resources)](std::int32_t level) { return level == last; };
}

ProgressBarModel::MaxOfLevel GachaBar::LevelToMax() const {
  // Captures a pointer to the level context, which therefore has to outlive the returned function.
  return [context = &_needs->GachaLevel](std::int32_t level) { return context->GetLevelToMaxProgress(level); };
}

void GachaBar::OnEnable() {
  const auto& level = _needs->GachaLevel.GachaLevelIndex().Visual();
  const auto& experience = _needs->GachaLevel.GachaExperience().Visual();
  const LevelAndProgress shown{level.Value(), static_cast<std::int32_t>(experience.Value())};
  _progressBarController->ResetProgressBar();
  _progressBarController->SetData(ProgressBarModel::CreateStatic(shown, IsMaxLevel(), LevelToMax()), true).Forget();

  _progressBarController->IsMaxLevel()
      .Subscribe([this](bool isMax) { _lastLevel->SetActive(isMax); })
      .AddTo(UntilDisabled());
  _progressBarController->ClickAction()
      .Subscribe([this] {
        // The index counts from 0 but the popup is given a number from 1, so index 0 is passed as
        // 1. It is read at the click, not when the bar was enabled.
        ShowGachaLevelInfoPopup(_needs->Scenes, _needs->GachaLevel.GachaLevelIndex().Data().Value() + 1).Forget();
      })
      .AddTo(UntilDisabled());
  if (!_follows) return;
  // Skips the value that comes with the subscription itself, since the bar shows it already.
  // Otherwise each enabling would start a slide.
  level.Skip(1).Subscribe([this](std::int32_t) { SlideAfterTheAnswer().Forget(); }).AddTo(UntilDisabled());
  experience.Skip(1).Subscribe([this](std::int64_t) { SlideAfterTheAnswer().Forget(); }).AddTo(UntilDisabled());
}

// Waits for a frame, because the events for the level and the experience come one after the other.
Task<> GachaBar::SlideAfterTheAnswer() {
  co_await UnlessClosed(Application::Loop().NextFrame());
  // The component may have been destroyed during that frame. If level and experience changed
  // together, this runs twice, but both runs read their target only now and so head for the same
  // end.
  if (!IsDestroyed()) co_await SlideToDataValues();
}

Task<> GachaBar::SlideToDataValues(ProgressBarModel::LevelUp levelUpCallback) {
  // The target is read once per call, so a later change needs another call.
  const LevelAndProgress end{_needs->GachaLevel.GachaLevelIndex().Data().Value(),
                             static_cast<std::int32_t>(_needs->GachaLevel.GachaExperience().Data().Value())};
  return _progressBarController->ContinueTo(end, IsMaxLevel(), LevelToMax(), std::move(levelUpCallback));
}

}  // namespace client
