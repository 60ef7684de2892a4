// A bar that fills level by level, and celebrates each new level. A new model replaces an old one that is still being
// played. Scenes use it with `use: progress/level_bar`.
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
  // The last segment that has begun.
  const std::optional<ProgressBarModelItem>& GetCurrentState() const { return _lastProgressBarItem; }
  // Stops, and forgets its level and value. What is shown doesn't change.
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

  bool _levelIsIndex = false;  // the text shows the index plus 1
  platform::Weak<platform::Slider> _slider;
  float _speed = 0.5f;  // seconds for each segment, whatever its length is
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
  // At most one effect plays and one waits.
  platform::Task<> _currentShowLevelUpEffect = platform::Task<>::CompletedTask();
  platform::Task<> _nextShowLevelUpEffect = platform::Task<>::CompletedTask();
};

class ProgressBarController final : public MonoController<ProgressBarModel, ProgressBarView> {
 public:
  platform::Observable<> ClickAction() const { return GetView().ClickAction(); }
  platform::ReadOnlyReactiveProperty<bool> IsMaxLevel() const { return GetView().IsMaxLevel(); }

  // Starts where the last segment began. If the bar hasn't shown anything yet, it doesn't move.
  platform::Task<> ContinueTo(LevelAndProgress end, ProgressBarModel::LevelTest isMaxLevel,
                              const ProgressBarModel::MaxOfLevel& levelToMax,
                              ProgressBarModel::LevelUp levelUpCallback = {});
  void ResetProgressBar() { GetView().ResetProgressBar(); }
};

// Plays a model by changing the shown values of the player's level and experience. It must exist until its tasks have
// ended.
class ExperienceProgressBarLerp {
 public:
  explicit ExperienceProgressBarLerp(PlayerDataController& playerData) : _playerData(playerData) {}
  ~ExperienceProgressBarLerp() { _tween.Kill(); }

  void SetValues(std::int32_t currentLevel, std::int64_t currentExperience, std::int64_t maxBarValue);
  // `speed` is the number of seconds for each segment.
  platform::Task<> ShowProgress(float speed, ProgressBarModel model);
  platform::Task<> ShowProgress(float speed, ProgressBarModelItem item);

 private:
  PlayerDataController& _playerData;
  platform::Tween _tween;
};

}  // namespace client
