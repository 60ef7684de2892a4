// Shows the stage's balance compared with its toll, the stage's number, and the stages before and after it.
#pragma once

#include <cstdint>
#include <vector>

#include "client/contracts/run/board_surroundings.h"
#include "client/utils/animation/awaitable_state.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace platform {
class Slider;
}  // namespace platform

namespace client {

class AudioLinkManager;
class GameDataController;
class IMainGameStateController;
class TwoValuesSliderText;
class VxTextTemplate;
struct StageCompletedData;

class StageProgressBar final : public platform::Component, public IStageProgressBar {
 public:
  struct Needs {
    GameDataController& GameData;
    AudioLinkManager& Audio;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> LerpPreValueProgressBar(std::int64_t value) override;

  static void Describe(platform::Description<StageProgressBar>& type);

 private:
  void OnEnable() override;
  void ShowStage(std::int64_t index) const;
  float ShareOfCost(std::int64_t balance) const;
  platform::Task<> LerpProgressBar();

  platform::Weak<VxTextTemplate> _stageCost;
  platform::Weak<VxTextTemplate> _currentStageText;  // takes the stage's number and how many there are
  platform::Weak<platform::Slider> _currentValueProgressBar;
  platform::Weak<platform::Slider> _goToValueProgressBar;
  float _currentScoreDurationGoingUp = 0.2f;
  float _goToDurationUp = 0.2f;

  platform::Late<Needs> _needs;
  platform::Tween _mainSliderTween;
  platform::Tween _goToSliderTween;
};

enum class StageAnimation : std::int32_t { StageTargetReached = 1, PostStageCompleted };
constexpr auto ValuesOf(StageAnimation) {
  return platform::Enumeration<StageAnimation::StageTargetReached, StageAnimation::PostStageCompleted>;
}

class StageCompletedAwaitableStateMachineBehaviour final : public AwaitableStateMachineBehaviour<StageAnimation> {};

// The bar's animations at the end of a stage.
class StageCompletedAnimationPlayer final : public platform::Component {
 public:
  struct Needs {
    GameDataController& GameData;
    IMainGameStateController& Loop;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> PlayTargetReachedAnimation();
  void PlayStageEndCelebrationGreenBar();
  void PlayGlitchAnimation();
  // Takes the toll from the balance, and changes the numbers to those of the next stage. The bar then keeps showing
  // these until a spin is offered.
  platform::Task<> PlayPostStageCompletedAnimation(platform::Ref<const StageCompletedData> data);

  static void Describe(platform::Description<StageCompletedAnimationPlayer>& type);

 private:
  platform::Task<> Play(std::string trigger, StageAnimation animation);
  platform::Task<> ContinueWhenNextPreSpinInputState(platform::DisposalList holds);

  platform::Weak<platform::Animator> _stageTargetReachedAnimator;
  platform::Weak<TwoValuesSliderText> _stageCostValueAnimatorSlider;
  platform::Weak<VxTextTemplate> _stageNumberAnimatorText;  // takes the stage's number and how many there are
  platform::Weak<TwoValuesSliderText> _remainingSpinsAnimatorSlider;
  platform::Weak<TwoValuesSliderText> _stageCurrencyAnimationSlider;
  platform::Weak<VxTextTemplate> _stageCurrencyReduced;

  platform::Late<Needs> _needs;
};

}  // namespace client
