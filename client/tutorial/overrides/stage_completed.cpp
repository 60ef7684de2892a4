#include "client/tutorial/overrides/stage_completed.h"

#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/stage_modifiers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/run/stage/stage_progress_bar.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/hooks/tutorial_helper.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/async/answer.h"

namespace client {

using namespace platform;

namespace {

constexpr float SecondsOfJoy = 0.6f;  // before the script explains the first win

struct BubbleToken final : Disposable {
  void Dispose() override { Released.Give(); }

  Answer<> Released;
};

}  // namespace

Task<> TutorialStageCompletedEventHandler::HandleInternal(Ref<const Event> event, SpinContext& context) {
  const Hold music = _audioLink.PlayAndHold(AudioLinkType::StageCompleteMusicLoop);
  _tutorialGlobalEvents.OnStageCompletedStarted();
  Hold requestDelayChestFTUE = _tutorialGlobalEvents.RequestDelayChestFTUE();
  // The engine gives marks here, too. Their counter isn't visible yet.
  _gameData.MidRunShopCurrency().SyncVisualToData();
  const Data data = co_await CreateStageCompletedData(std::move(event));
  _stageCompletedAnimationPlayer.PlayStageEndCelebrationGreenBar();
  ReportStageCleared(*data, context.DidReachHighScoreThisSpin());
  if (!IsLastStage()) PlayPostStageCompletedAnimation(data, std::move(requestDelayChestFTUE)).Forget();
}

Task<> TutorialStageCompletedEventHandler::PlayPostStageCompletedAnimation(Data data, Hold requestDelayChestFTUE) {
  Hold chestTutorial = std::move(requestDelayChestFTUE);
  const Hold payment = HoldShownValues(_gameData.StageCurrency(), _gameData.StageCost());
  Hold paidStage = HoldShownValues(_gameData.PresentStageIndex());
  const Hold notifications = _gameNotificationCoordinator->BlockImmediateNotifications();
  // Input stays free until then, because the player may have to answer something.
  co_await WaitForNextStage();
  co_await LetTheScriptSpeak();
  co_await UnlessClosed(ShowStageModifiersPopup(_scenesController, data));
  chestTutorial.Dispose();

  const Hold input = TutorialHelper::BlockInputForAWhile();
  paidStage.Dispose();
  co_await _stageCompletedAnimationPlayer.PlayPostStageCompletedAnimation(data);
  _tutorialGlobalEvents.OnStageBalanceProgressBarChangedToNewStageFinished();
}

Task<> TutorialStageCompletedEventHandler::LetTheScriptSpeak() const {
  const Hold input = TutorialHelper::BlockInputForAWhile();
  co_await Pause(SecondsOfJoy);
  const auto token = Make<BubbleToken>();
  if (_tutorialGlobalEvents.OnPreStageDifficultyModifiersAppear(token)) co_await token->Released.Wait();
}

}  // namespace client
