// Lets the screens after a completed stage wait for one another: the map, the victory, the growing board and the
// screens after them.
#pragma once

#include "client/utils/data/shared_resource_access.h"
#include "client/utils/reactive/reactive_action.h"
#include "platform/core/described.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
}

namespace client {

class ScenesControllerTransitionContext {
 public:
  SharedResourceAccess IsTransitioningFromStageEndMap;
  bool ShouldPlayTransitionAnimation() const { return IsTransitioningFromStageEndMap.IsUsed(); }

  platform::ReadOnlyReactiveProperty<bool> IsSkipMap() const { return _isSkipMap; }
  void SetMapIsSkip(bool isSkipMap) { _isSkipMap.Set(isSkipMap); }

  platform::Observable<> FinishedShowingVictoryScreen() const { return _finishedShowingVictoryScreen; }
  void OnFinishedShowingVictoryScreen() { _finishedShowingVictoryScreen.Execute(); }

  platform::Hold HoldBoardSizeIncreaseAnimation() { return _holdBoardSizeIncreaseAnimation.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> HoldBoardSizeIncreaseAnimationStatusChange() const {
    return _holdBoardSizeIncreaseAnimation.OnSharedResourceAccessStatusChange();
  }

  platform::Hold AcquireMapExitAnimation() { return _isPlayingMapExitAnimation.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsPlayingMapExitAnimation() const {
    return _isPlayingMapExitAnimation.OnSharedResourceAccessStatusChange();
  }

 private:
  platform::ReactiveProperty<bool> _isSkipMap{false};
  ReactiveAction _finishedShowingVictoryScreen;
  SharedResourceAccess _holdBoardSizeIncreaseAnimation;
  SharedResourceAccess _isPlayingMapExitAnimation;
};

// The animation with which a screen appears after the map. In the scene its animator is switched off.
class ScenesControllerTransitionAffect final : public platform::Component {
 public:
  void ShowControllerTransitionEffect();
  static void Describe(platform::Description<ScenesControllerTransitionAffect>& type);

 private:
  platform::Weak<platform::Animator> _animator;
};

}  // namespace client
