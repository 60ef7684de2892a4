/*
 * Raises the experience on screen step by step, with an animation for each multiplier. SetData has
 * to come first, as it stores the model and shows the base amount. In both parts, PlayAndAwait
 * presents a factor and TweenExperience then counts up to the product. `_shown` carries the result
 * from one step to the next, so each multiplier applies to what the steps before it have reached.
 */
#include "client/screens/spare/experience_sequence.h"

#include <algorithm>

#include "client/contracts/screens/consecutive_login.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/tween/fast_tween.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using ExperienceSequence = StageCompletedExperienceSequenceController;

void ExperienceSequence::Describe(Description<ExperienceSequence>& type) {
  type.Members<&ExperienceSequence::_experienceText, &ExperienceSequence::_multiplierText,
               &ExperienceSequence::_animator, &ExperienceSequence::_countUpDuration>();
}

void ExperienceSequence::SetData(ExperienceModel model) {
  _model = std::move(model);
  SetExperience(_model.BaseExperienceGiven);
}

Task<> ExperienceSequence::PreContinueButtonAppearAnimations() {
  const std::optional<std::int64_t> factor = _model.HighestStageExperienceMultiplier;
  // Without a factor this part is only logged and skipped. The second part can still go on from
  // the base amount.
  if (!factor) {
    co_return CrashlyticsBridge::LogException(
        " StageCompletedExperienceSequenceController: HighestStageExperienceMultiplier is null");
  }
  using enum StageCompletedMultiplication;
  co_await PlayAndAwait(*factor > 1 ? HighScore : Regular, static_cast<float>(*factor));
  // A factor of 1 plays the regular animation but leaves the number alone. With a base of 100 and
  // a factor of 2, it rises to 200.
  if (*factor > 1) co_await TweenExperience(_shown * *factor);
}

Task<> ExperienceSequence::PostContinueButtonAppearAnimations() {
  if (const std::optional<std::int64_t> factor = _model.ConsecutiveLoginMultiplier) {
    co_await UnlessClosed(
        ShowConsecutiveLoginEffectIfDue(_needs->Scenes, ConsecutiveLoginEffectType::ExpBonusInStageComplete));
    co_await PlayAndAwait(StageCompletedMultiplication::ConsecutiveBooster, static_cast<float>(*factor));
    // Builds on the first part: 200 with a factor of 3 becomes 600.
    co_await TweenExperience(_shown * *factor);
  }

  const auto& bonuses = _model.AdditiveXpMultiplierDetailsDtos;
  // An empty list ends here too, since none_of is true for it.
  if (std::ranges::none_of(bonuses, [](const auto& bonus) { return Is<engine::EntityBaseXpDetailsDto>(*bonus); }))
    co_return;
  float sum = 0;
  for (const auto& bonus : bonuses) sum += bonus->BonusAmount;
  co_await PlayAndAwait(StageCompletedMultiplication::PermaItem, sum);
  // The sum is the whole factor, with no 1 added. Amounts of 1 and 0.25 turn 600 into 750. The
  // cast cuts off fractions, so 101 becomes 126.
  co_await TweenExperience(static_cast<std::int64_t>(sum * static_cast<float>(_shown)));
}

Task<> ExperienceSequence::PlayAndAwait(StageCompletedMultiplication state, float factor) {
  // Set before the state changes, so that the animation doesn't start with the previous factor.
  _multiplierText->SetParams(factor);
  _animator->SetBool("IsPlaying", true);
  _animator->SetState(state);
  co_await *GetAwaitableState<StageCompletedExperienceAwaitableAnimationBehaviour>(_animator->Animator(), state);
}

Task<> ExperienceSequence::TweenExperience(std::int64_t to) {
  // The start and the target are fixed here, because each step of the tween overwrites `_shown`.
  // Until the tween has ended, `_shown` holds values in between, so the next multiplication has to
  // wait for it.
  return UnlessClosed(FastTween::TweenAsyncLong(
      static_cast<double>(_shown), static_cast<double>(to), _countUpDuration,
      [this](double value) {
        // Guards the members in case a step still comes after the component has been destroyed.
        if (!IsDestroyed()) SetExperience(static_cast<std::int64_t>(value));
      },
      nullptr, /*ignoreTimeScale=*/true, GetNode().DestroyToken()));
}

// All changes of `_shown` go through here, which keeps it equal to the number on the label.
void ExperienceSequence::SetExperience(std::int64_t experience) {
  _shown = experience;
  _experienceText->SetParams(experience);
}

}  // namespace client
