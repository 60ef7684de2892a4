/*
 * Runs two lessons that take place during a run. The one about booster packs starts when the run's
 * shop opens with a free pack in first place. The one about stakes looks at each new spin state,
 * and waits until the board is in view before it begins. Both keep the hold from BeginLesson
 * through their steps, and call Dispose after the last one to retire their triggers.
 */
#include "client/tutorial/lessons/run_lessons.h"

#include "client/integration/mirrors/player_data.h"
#include "client/screens/mid_run_shop/model.h"
#include "client/screens/mid_run_shop/shop_controller.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/hooks/tutorial_helper.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/dto/progress_dto.h"
#include "engine/model/run/input_states.h"
#include "platform/container/scope.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using PackLesson = TutorialBoosterPackFeatureStateController;
using StakeLesson = TutorialSpinMultiplierFeatureStateController;

void PackLesson::Describe(Description<PackLesson>& type) { type.Base<TutorialFeatureStateController>(); }

void PackLesson::Init() {
  _needs->TutorialEvents.MidRunShopOpened()
      .Subscribe([this](auto shop) { OnMidRunShopOpened(*shop); })
      .AddTo(_disposables);
}

void PackLesson::OnMidRunShopOpened(const MidRunShopModel& midRunShopModel) {
  const auto& packs = midRunShopModel.BoosterPackOffer;
  // Looks at the first pack alone, and must rule out an empty offer before it calls front().
  if (packs.empty() || !packs.front().IsFree() || IsRunning()) return;
  // With a count of 0 or 1 the lesson can start, with 2 it can't.
  if (_needs->PlayerData.Progress().Value()->StatisticsTracker.AmountOfInGameShopsOpened >= 2) return;
  PlayBoosterPackTutorialFeature().Forget();
}

Task<> PackLesson::PlayBoosterPackTutorialFeature() {
  using enum TutorialBoosterPackFeatureStepType;
  const Hold lesson = BeginLesson();
  const Hold atTheStall = AbandonWhenClosed(SceneConsts::MidRunShop);
  SetStep(TutorialBoosterPackFeatureShowFirstExplain);
  co_await AwaitTutorialButtonClick();
  co_await SetStateWithFinger(TutorialBoosterPackFeaturePostFingerOnBoosterPack, 1);
  co_await AwaitTutorialButtonClick();
  co_await SetStateWithFinger(TutorialBoosterPackFeaturePostFingerOnFreeButton, 0);
  co_await AwaitTutorialButtonClickOrPurchase();
  Dispose();
}

// Blocks taps until half a second after the finger has been placed. With a preDelay of 1 that
// takes 1.5 seconds in all.
Task<> PackLesson::SetStateWithFinger(TutorialBoosterPackFeatureStepType state, float preDelay) {
  const Hold input = TutorialHelper::BlockInputForAWhile();
  SetStep(state);
  co_await DelaySeconds(preDelay, Token());
  ShowFingerAtLink();
  co_await DelaySeconds(0.5f, Token());
}

void StakeLesson::Describe(Description<StakeLesson>& type) {
  type.Base<TutorialFeatureStateController>().Members<&StakeLesson::_firstText, &StakeLesson::_secondText>();
}

void StakeLesson::Init() {
  _needs->TutorialEvents.PreSpinInputState()
      .Subscribe([this](const auto& state) { OnPreSpinInputStateChange(state).Forget(); })
      .AddTo(_disposables);
}

Task<> StakeLesson::OnPreSpinInputStateChange(Ref<const engine::PreSpinInputState> preSpinInputState) {
  if (!_isFirstTimePlayerPrefField.Value() || !preSpinInputState) co_return;
  if (preSpinInputState->SpinInvestmentOptions.size() <= 1) co_return;
  const auto isPast = [&] { return _needs->TutorialEvents.PreSpinInputState().Value() != preSpinInputState; };
  // The lesson hasn't begun yet, so this wait takes DestroyToken instead of the lesson's token.
  co_await WaitUntil([&] { return isPast() || IsTheBoardInView(); }, DestroyToken());
  // The flag is still set here, so if this spin state passes too early, a later one can start the
  // lesson.
  if (isPast()) co_return;

  // Cleared before the first step, so a lesson that is abandoned doesn't come back.
  _isFirstTimePlayerPrefField.Set(false);
  const Hold lesson = BeginLesson();
  co_await ShowExplain();
  co_await ShowFinger();
  Dispose();
}

// False while the stage is still being announced, because its first spin is offered before that ends.
bool StakeLesson::IsTheBoardInView() const {
  return !_needs->TutorialEvents.DelayChestFTUE().Value() && !_needs->Scenes.IsAnyNavBarSceneOpened().Value() &&
         !IsAnotherLessonRunning();
}

// The subscription ends with this method. In ShowFinger a raised stake is the expected answer, and
// must let the lesson reach its Dispose instead of cutting it short.
Task<> StakeLesson::ShowExplain() {
  // The player may raise the stake without reading.
  const Subscription untilRaised = _needs->TutorialEvents.MultipleSpinAmountChange().Subscribe([this] { EndLesson(); });
  SetStep(TutorialSpinMultiplierFeatureStateStepType::ShowSpinMultiplierExplain);
  co_await AwaitTutorialButtonClick();
  // Both texts belong to the same step, so they are swapped by hand.
  _firstText->SetActive(false);
  _secondText->SetActive(true);
  co_await Application::Loop().DelayFrames(2, FramePhase::Update, Token());
  co_await AwaitTutorialButtonClick();
}

Task<> StakeLesson::ShowFinger() {
  SetStep(TutorialSpinMultiplierFeatureStateStepType::ShowSpinMultiplierFingerOnSpinMultiplier);
  ShowFingerAtLink();
  co_await AwaitFirstValue(_needs->TutorialEvents.MultipleSpinAmountChange(), Token());
}

}  // namespace client
