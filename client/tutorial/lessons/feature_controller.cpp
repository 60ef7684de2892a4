/*
 * Carries one lesson from its beginning to its end and reports the steps of lessons to analytics.
 * BeginLesson() opens the lesson, Show() writes a step, and the awaiting methods hold the flow
 * until a click or a closed scene. EndLesson() closes it, whoever asks first. The steps live in
 * the shared TutorialGlobalData, where 0 means that a lesson isn't running. Analytics subscribes
 * to the same states, so the lessons don't have to call it.
 */
#include "client/tutorial/lessons/feature_controller.h"

#include <fmt/format.h>

#include "client/analytics/events/player.h"
#include "client/analytics/events/sessions.h"
#include "client/integration/mirrors/game_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/hooks/tutorial_helper.h"
#include "client/tutorial/hooks/tutorial_item.h"
#include "client/tutorial/lessons/steps.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/container/scope.h"
#include "platform/core/log.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

// Reports only closings that happen after subscribing, so a wait has to begin while the scene is
// still open.
auto ClosingsOf(const ScenesController& scenes, SceneName scene) {
  return scenes.OpenedScenesIndex().ObserveRemove().Where(
      [scene](const auto& closed) { return closed.Value == scene; });
}

// Analytics gets a step's position among the enum's values. If these were 0, 10 and 20, step 20
// would become 2, and 15, which isn't among them, -1.
template <class Steps>
int IndexAmong(int step) {
  const auto& steps = NamedValues<Steps>();
  const auto found =
      std::ranges::find_if(steps, [step](const auto& one) { return static_cast<int>(one.Value) == step; });
  return found == steps.end() ? -1 : static_cast<int>(found - steps.begin());
}

std::optional<int> AnalyticsIndexOf(TutorialFeatureType feature, int step) {
  using enum TutorialFeatureType;
  switch (feature) {
    case ShowPermaItems:
      return IndexAmong<TutorialPermaItemsFeatureStepType>(step);
    case ShowSpinMultiplier:
      return IndexAmong<TutorialSpinMultiplierFeatureStateStepType>(step);
    case ShowChest:
      return IndexAmong<TutorialChestFeatureStepType>(step);
    case ShowBoosterPack:
      return IndexAmong<TutorialBoosterPackFeatureStepType>(step);
    case ShowRvGift:
      return IndexAmong<TutorialRvGiftFeatureStepType>(step);
    default:
      return std::nullopt;
  }
}

}  // namespace

using FeatureController = TutorialFeatureStateController;

void FeatureController::Describe(Description<FeatureController>& type) { type.Members<&FeatureController::_finger>(); }

Hold FeatureController::BeginLesson() {
  _isRunning = true;
  // A source that an earlier lesson has cancelled can't be used again.
  _cancellationTokenSource = {};
  const auto makeRoom = [this] { MakeRoomForTheRun(); };
  // Skip(1) drops the present value, which arrives on subscribing, so only later changes hide or
  // show the lesson.
  _needs->TutorialEvents.PreSpinInputState().Skip(1).Subscribe(makeRoom).AddTo(_run);
  _needs->TutorialEvents.DelayChestFTUE().Skip(1).Subscribe(makeRoom).AddTo(_run);
  return Hold([this] { EndLesson(); });
}

void FeatureController::EndLesson() {
  // The hold, a closed scene and Dispose() can each end the lesson. The flag is cleared first, so
  // later or nested calls do nothing.
  if (!std::exchange(_isRunning, false)) return;
  // Goes first so that these subscriptions can't show the node again while the lesson is ending.
  _run.Dispose();
  _cancellationTokenSource.Cancel();
  Write(0);
}

void FeatureController::Dispose() {
  _disposables.Dispose();
  EndLesson();
}

bool FeatureController::IsAnotherLessonRunning() const {
  return std::ranges::any_of(_needs->Tutorial.TutorialFeatureState(),
                             [this](const auto& lesson) { return lesson.first != _feature && lesson.second != 0; });
}

// The lesson's texts and its finger must be inside this node. They are hidden while a stage is being announced, because
// a stage's first spin is already offered then.
void FeatureController::MakeRoomForTheRun() const {
  const auto isReminderDue = [this] {
    // Due before a stage's first spin, or as long as the player hasn't spun since Show(). A lesson
    // shown at 12 spins in total hides at 13 in the same stage and returns when the next stage has
    // 0 spins done.
    const GameDataController& run = *GameDataController::Instance().Value();
    return run.SpinsAmountDoneInThisStage().Value() == 0 || run.TotalSpinAmountInGame().Value() == _spinsWhenShown;
  };
  const bool isBoardInView =
      _needs->TutorialEvents.PreSpinInputState().Value() && !_needs->TutorialEvents.DelayChestFTUE().Value();
  const bool isShown = isBoardInView && isReminderDue();
  GetNode().SetActive(isShown);
  // Another lesson may have pointed elsewhere meanwhile.
  if (isShown) _needs->Tutorial.SetLink(_link);
}

Hold FeatureController::AbandonWhenClosed(SceneName scene) {
  return ClosingsOf(_needs->Scenes, scene).Subscribe([this] { EndLesson(); });
}

Task<> FeatureController::UntilClosed(SceneName scene) const {
  co_await AwaitFirstValue(ClosingsOf(_needs->Scenes, scene), Token());
}

void FeatureController::Show(int step) {
  _spinsWhenShown = GameDataController::Instance().Value()->TotalSpinAmountInGame().Value();
  GetNode().SetActive(true);
  Write(step);
  // Read after Write(), because the items evaluate their conditions before SetFeatureState()
  // returns, so a link of the new step is already stored. MakeRoomForTheRun() puts it back later.
  _link = _needs->Tutorial.TutorialItemLink();
}

void FeatureController::Write(int step) {
  // The finger still belongs to the previous step. It stays hidden until ShowFingerAtLink() is
  // called for the new one.
  if (_finger) _finger->SetActive(false);
  _needs->Tutorial.SetFeatureState(_feature, step);
}

void FeatureController::ShowFingerAtLink() const {
  TutorialHelper::ShowFingerOnTutorialItemLink(_finger, Token()).Forget();
}

Task<> FeatureController::AwaitTutorialButtonClick() const {
  const auto isOwn = [this](const auto& lesson) { return lesson == _feature; };
  co_await AwaitFirstValue(_needs->TutorialEvents.TutorialButtonClicked().Where(isOwn), Token());
}

Task<> FeatureController::AwaitTutorialButtonClickOrPurchase() const {
  // Unlike AwaitTutorialButtonClick(), this also accepts a click that is reported without a
  // lesson.
  const auto isOwn = [this](const auto& lesson) { return !lesson || lesson == _feature; };
  co_await AwaitFirstValue(_needs->TutorialEvents.TutorialButtonClicked().Where(isOwn), Token());
}

void TutorialFeatureStateAnalyticsManager::Initialize() {
  // Reports only changes, not the states that exist when it subscribes.
  _disposable = _needs.Tutorial.TutorialFeatureState().ObserveReplace().Subscribe(
      [this](const auto& written) { Report(written.Key, written.NewValue); });
}

void TutorialFeatureStateAnalyticsManager::Report(TutorialFeatureType feature, int step) const {
  const std::optional<int> index = AnalyticsIndexOf(feature, step);
  // An unknown feature is logged and not sent, but an unknown step of a known feature is sent as
  // -1.
  if (!index) return Log::Error(fmt::format("Unknown tutorial feature type: {0}", ToString(feature)));
  SafeSendAnalytics([&] { SendAnalytics(_needs.Analytics, TutorialFeatureStateSetAnalyticsEvent{feature, *index}); });
}

}  // namespace client
