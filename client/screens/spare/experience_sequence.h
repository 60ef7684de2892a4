// Shows the experience of a stage in the pay window. The multipliers appear one after the other, and the number rises
// with each. The sequence has two parts, and the player has to wait only for the first.
#pragma once

#include "client/run/stage/experience_model.h"
#include "client/ui/states/state_animator.h"
#include "client/utils/animation/awaitable_state.h"

namespace client {

class ScenesController;
class VxTextTemplate;

enum class StageCompletedMultiplication : std::int32_t { Regular, HighScore, PermaItem, ConsecutiveBooster, Booster };
constexpr auto ValuesOf(StageCompletedMultiplication) {
  using enum StageCompletedMultiplication;
  return platform::Enumeration<Regular, HighScore, PermaItem, ConsecutiveBooster, Booster>;
}

class StageCompletedExperienceAnimator final : public StateAnimator<StageCompletedMultiplication> {};
class StageCompletedExperienceAwaitableAnimationBehaviour final
    : public AwaitableStateMachineBehaviour<StageCompletedMultiplication> {};

class StageCompletedExperienceSequenceController final : public platform::Component {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void SetData(ExperienceModel model);
  // Shows the stage's own multiplier.
  platform::Task<> PreContinueButtonAppearAnimations();
  // Shows the multipliers of the streak and of relics. Ends if the scene closes.
  platform::Task<> PostContinueButtonAppearAnimations();

  static void Describe(platform::Description<StageCompletedExperienceSequenceController>& type);

 private:
  platform::Task<> PlayAndAwait(StageCompletedMultiplication state, float factor);
  platform::Task<> TweenExperience(std::int64_t to);
  void SetExperience(std::int64_t experience);

  platform::Weak<VxTextTemplate> _experienceText;
  platform::Weak<VxTextTemplate> _multiplierText;
  platform::Weak<StageCompletedExperienceAnimator> _animator;
  float _countUpDuration = 1;

  platform::Late<Needs> _needs;
  ExperienceModel _model;
  std::int64_t _shown = 0;
};

}  // namespace client
