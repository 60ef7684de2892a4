// A bar that fills level by level, and celebrates each level that it reaches. A newer model takes over from an older
// one that is still playing. A scene gets one by `use: progress/level_bar`.
#pragma once

#include "client/ui/controllers/controller.h"
#include "client/ui/progress/progress_bar_model.h"
#include "client/utils/reactive/reactive_action.h"
#include "platform/motion/tween.h"
#include "platform/reactive/property.h"

namespace platform {
class Animator;
class Slider;
}  // namespace platform

namespace client {

class PlayerDataController;
class VxTextTemplate;

class ProgressBarView final : public View<ProgressBarModel> {
 public:
  platform::Task<> Activate() override;

  platform::Observable<> ClickAction() const { return _clickAction; }
  platform::ReadOnlyReactiveProperty<bool> IsMaxLevel() const { return _isMaxLevel; }
  // The segment that began last.
  const std::optional<ProgressBarModelItem>& GetCurrentState() const { return _lastProgressBarItem; }
  // Stops, and forgets where it was; what is shown stays.
  void ResetProgressBar();

  static void Describe(platform::Description<ProgressBarView>& type);

 private:
  bool ControlObjectSetActive() const override { return false; }
  platform::Task<> SetDataInternal() override;

  platform::Task<> SyncLevelText(std::int32_t level);
  platform::Task<> ShowProgress(ProgressBarModelItem item);
  void SyncProgress(float value, std::int32_t barMax);
  platform::Task<> ShowLevelUpEffect();
  platform::Task<> PlayLevelUpEffectAfter(platform::Task<> earlier);

  bool _levelIsIndex = false;  // the text counts from 1
  platform::Weak<platform::Slider> _slider;
  float _speed = 0.5f;  // seconds for a segment, however long
  platform::Weak<platform::Animator> _levelUpEffect;
  platform::Weak<platform::Button> _clickArea;
  platform::Weak<VxTextTemplate> _progressBarText;
  platform::Weak<VxTextTemplate> _progressBarLevelText;

  ReactiveAction _clickAction;
  platform::ReactiveProperty<bool> _isMaxLevel;
  platform::Tween _tweener;
  std::int64_t _requestIndex = 0;
  std::optional<std::int32_t> _lastLevel;
  std::optional<ProgressBarModelItem> _lastProgressBarItem;
  // At most one plays and one waits.
  platform::Task<> _currentShowLevelUpEffect = platform::Task<>::CompletedTask();
  platform::Task<> _nextShowLevelUpEffect = platform::Task<>::CompletedTask();
};

class ProgressBarController final : public MonoController<ProgressBarModel, ProgressBarView> {
 public:
  platform::Observable<> ClickAction() const { return GetView().ClickAction(); }
  platform::ReadOnlyReactiveProperty<bool> IsMaxLevel() const { return GetView().IsMaxLevel(); }

  // From the start of the segment that it showed last. A bar that has shown nothing just stands there.
  platform::Task<> ContinueTo(LevelAndProgress end, ProgressBarModel::LevelTest isMaxLevel,
                              const ProgressBarModel::MaxOfLevel& levelToMax,
                              ProgressBarModel::LevelUp levelUpCallback = {});
  void ResetProgressBar() { GetView().ResetProgressBar(); }
};

// Plays a model on the player's level and experience, as everybody shows them. It must outlive its tasks.
class ExperienceProgressBarLerp {
 public:
  explicit ExperienceProgressBarLerp(PlayerDataController& playerData) : _playerData(playerData) {}
  ~ExperienceProgressBarLerp() { _tween.Kill(); }

  void SetValues(std::int32_t currentLevel, std::int64_t currentExperience, std::int64_t maxBarValue);
  // `speed` is the seconds for a segment.
  platform::Task<> ShowProgress(float speed, ProgressBarModel model);
  platform::Task<> ShowProgress(float speed, ProgressBarModelItem item);

 private:
  PlayerDataController& _playerData;
  platform::Tween _tween;
};

}  // namespace client
