/*
 * Keeps two sliders and two texts in step with the visible balance, cost and stage index, and
 * plays the animations at a stage's end. One slider shows the balance, and the other runs ahead to
 * where arriving coins will bring it. The end animation doesn't move the main slider itself: it
 * changes the visible cost and balance, to which the bar reacts as to any other change. Until a
 * spin is offered, it holds back the usual updates of both.
 */
#include "client/run/stage/stage_progress_bar.h"

#include <algorithm>

#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/ui/motion/first_step.h"
#include "client/ui/text/effects.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/time/game_time.h"
#include "engine/model/run/input_states.h"
#include "platform/core/log.h"
#include "platform/motion/animator.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/slider.h"

namespace client {

using namespace platform;

namespace {

constexpr float SoundAfterFill = 0.2f;

// Moves the bar by a first step at once, so that it doesn't stand still until the tween's first
// update, and tweens the rest. The duration is converted to the game's time scale first, and both
// parts use the converted one.
Tween Fill(Slider& bar, float value, float seconds) {
  seconds = GameTime::GetTimeInGameTimeScale(seconds);
  bar.SetValue(Blend(bar.Value(), value, FirstStep(seconds)));
  return TweenTo(bar, &Slider::Value, &Slider::SetValue, value, seconds).SetEase(Ease::Linear);
}

}  // namespace

void StageProgressBar::Describe(Description<StageProgressBar>& type) {
  type.Members<&StageProgressBar::_stageCost, &StageProgressBar::_currentStageText,
               &StageProgressBar::_currentValueProgressBar, &StageProgressBar::_goToValueProgressBar,
               &StageProgressBar::_currentScoreDurationGoingUp, &StageProgressBar::_goToDurationUp>();
}

void StageProgressBar::OnEnable() {
  // Set before subscribing, so that a bar that is enabled again starts from the present share and
  // doesn't slide there from an old one.
  _currentValueProgressBar->SetValue(ShareOfCost(_needs->GameData.StageCurrency().Visual().Value()));
  const auto sync = [this](std::int64_t) {
    _stageCost->SetParams(_needs->GameData.StageCost().Visual().Value());
    LerpProgressBar().Forget();
  };
  _needs->GameData.StageCurrency().Visual().Subscribe(sync).AddTo(UntilDisabled());
  _needs->GameData.StageCost().Visual().Subscribe(sync).AddTo(UntilDisabled());
  _needs->GameData.PresentStageIndex()
      .Visual()
      .Subscribe([this](std::int64_t index) { ShowStage(index); })
      .AddTo(UntilDisabled());
}

// If a run goes on after its world's last stage, that stage's number stays. Tournaments have no last stage.
void StageProgressBar::ShowStage(std::int64_t index) const {
  const std::int64_t stages = _needs->GameData.WorldStagesCount();
  const std::int64_t number = index + 1;
  // With 20 stages, index 20 shows as 20 in a world's run, but as 21 in a tournament.
  _currentStageText->SetParams(_needs->GameData.IsInTournament() ? number : std::min(number, stages), stages);
}

// A balance of 30 against a cost of 120 gives 0.25, and 150 gives 1.25, since nothing is clamped
// here. A cost of zero or less counts as paid, which also avoids dividing by zero.
float StageProgressBar::ShareOfCost(std::int64_t balance) const {
  const std::int64_t cost = _needs->GameData.StageCost().Visual().Value();
  return cost > 0 ? static_cast<float>(balance) / static_cast<float>(cost) : 1;
}

Task<> StageProgressBar::LerpProgressBar() {
  const float value = ShareOfCost(_needs->GameData.StageCurrency().Visual().Value());
  const float shown = _currentValueProgressBar->Value();
  // The old tween is stopped before the new one starts from wherever the bar stands, so two tweens
  // never pull at it together.
  _mainSliderTween.Kill();
  if (value == shown) co_return;

  DisposalList sounds;
  // When the share falls, the slider that runs ahead drops at once, or it would go on showing
  // coins that are already spent. When it rises, that slider is left to LerpPreValueProgressBar.
  if (value < shown) {
    _goToSliderTween.Kill();
    _goToValueProgressBar->SetValue(value);
  } else {
    sounds.Add(_needs->Audio.PlayAndHold(AudioLinkType::CoinsCounterFill));
    if (shown < 1) sounds.Add(_needs->Audio.PlayAndHold(AudioLinkType::StageBarFillToSlider));
  }
  _mainSliderTween = Fill(*_currentValueProgressBar, value, _currentScoreDurationGoingUp);
  co_await _mainSliderTween.Wait();
  // The held sounds belong to this coroutine, so the pause lets them last a little longer than the
  // movement.
  co_await DelaySeconds(SoundAfterFill);
}

Task<> StageProgressBar::LerpPreValueProgressBar(std::int64_t value) {
  // The value is what is still on its way, on top of the visible balance: with a cost of 200, a
  // balance of 50 and 30 to come, the target is 0.4. If the slider is there already, no sound
  // plays.
  const float target = ShareOfCost(_needs->GameData.StageCurrency().Visual().Value() + value);
  if (target == _goToValueProgressBar->Value()) return Task<>::CompletedTask();
  _needs->Audio.PlaySound(AudioLinkType::CoinsArriveToBar);
  _goToSliderTween.Kill();
  _goToSliderTween = Fill(*_goToValueProgressBar, target, _goToDurationUp);
  return _goToSliderTween.Wait();
}

using AnimationPlayer = StageCompletedAnimationPlayer;

void AnimationPlayer::Describe(Description<AnimationPlayer>& type) {
  type.Members<&AnimationPlayer::_stageTargetReachedAnimator, &AnimationPlayer::_stageCostValueAnimatorSlider,
               &AnimationPlayer::_stageNumberAnimatorText, &AnimationPlayer::_remainingSpinsAnimatorSlider,
               &AnimationPlayer::_stageCurrencyAnimationSlider, &AnimationPlayer::_stageCurrencyReduced>();
}

Task<> AnimationPlayer::Play(std::string trigger, StageAnimation animation) {
  // Waits from the start, and not only when the animation has begun, because a tap may end it in its first frame.
  _stageTargetReachedAnimator->SetTrigger(trigger);
  co_await *GetAwaitableState<StageCompletedAwaitableStateMachineBehaviour>(*_stageTargetReachedAnimator, animation);
}

Task<> AnimationPlayer::PlayTargetReachedAnimation() {
  return Play("TargetReached", StageAnimation::StageTargetReached);
}

void AnimationPlayer::PlayStageEndCelebrationGreenBar() {
  Log::Info("_stageTargetReachedAnimator StageEndCelebration");
  _stageTargetReachedAnimator->SetTrigger("StageEndCelebration");
}

void AnimationPlayer::PlayGlitchAnimation() { _stageTargetReachedAnimator->SetTrigger("GlitchAnimation"); }

Task<> AnimationPlayer::PlayPostStageCompletedAnimation(Ref<const StageCompletedData> data) {
  VisualResource<std::int64_t>& cost = _needs->GameData.StageCost();
  VisualResource<std::int64_t>& balance = _needs->GameData.StageCurrency();
  const std::int64_t nextCost = data->NextStageCost;
  // The data already hold the balance without the toll, while the visible value is still the one
  // before it.
  const std::int64_t balanceAfter = balance.Data().Value();
  // The animation's texts take the old visible values here, before the visible cost is changed
  // below.
  _stageCostValueAnimatorSlider->SetData(cost.Visual().Value(), nextCost);
  _stageCurrencyAnimationSlider->SetData(balance.Visual().Value(), balanceAfter);
  _stageCurrencyReduced->SetParams(cost.Visual().Value());
  _remainingSpinsAnimatorSlider->SetData(_needs->GameData.RemainingSpins().Value(), data->NextStageSpinsCount);
  _stageNumberAnimatorText->SetParams(_needs->GameData.StagesCompleted() + 1, _needs->GameData.WorldStagesCount());

  DisposalList holds;
  // While these are held, ordinary updates can't overwrite the numbers that the animation sets
  // with SetOnlyVisual.
  holds.Add(cost.BlockVisualUpdate().Acquire());
  holds.Add(balance.BlockVisualUpdate().Acquire());
  // The cost changes first, because the bar's share is measured against it. With a next cost of
  // 200 and 50 left over, the visible balance goes from 200 through 125 to 50, and the share from
  // 1 through 0.625 to 0.25.
  cost.SetOnlyVisual(nextCost);
  // The bar falls from full to the new balance, while the animation's own numbers cover the usual ones.
  const Subscription draining = _stageCurrencyAnimationSlider->ValueChanged().Subscribe(
      [&](float progress) { balance.SetOnlyVisual(Blend(nextCost, balanceAfter, std::clamp(progress, 0.0f, 1.0f))); });
  co_await Play("PostStageCompleted", StageAnimation::PostStageCompleted);
  // The holds move on to a task that isn't awaited, so the caller can continue while the numbers
  // stay frozen.
  ContinueWhenNextPreSpinInputState(std::move(holds)).Forget();
}

Task<> AnimationPlayer::ContinueWhenNextPreSpinInputState(DisposalList holds) {
  co_await AwaitFirstValue(_needs->Loop.NextInputState().Where(
      [](const InputState& state) { return static_cast<bool>(state.As<engine::PreSpinInputState>()); }));
  _stageTargetReachedAnimator->SetTrigger("StopHoldPostStageCompletedValues");
  // Both values catch up with the data before the holds are released, so that ordinary updates
  // resume from the true numbers.
  _needs->GameData.StageCost().SyncVisualToData();
  _needs->GameData.StageCurrency().SyncVisualToData();
  holds.Dispose();
}

}  // namespace client
