/*
 * Plays the end of a stage in a tutorial run and leaves a gap in it for the script's bubble.
 * HandleInternal() celebrates and reports the win, then starts the second half without awaiting
 * it. That half waits for the next stage, offers the script a token, shows the stage modifiers and
 * moves the bar on to the new stage. Until then, holds keep the old values on display.
 */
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

// Handed to the script, which disposes of it when its bubble has closed. The handler waits for
// that answer.
struct BubbleToken final : Disposable {
  void Dispose() override { Released.Give(); }

  Answer<> Released;
};

}  // namespace

Task<> TutorialStageCompletedEventHandler::HandleInternal(Ref<const Event> event, SpinContext& context) {
  const Hold music = _needs->Audio.PlayAndHold(AudioLinkType::StageCompleteMusicLoop);
  _needs->TutorialEvents.OnStageCompletedStarted();
  Hold requestDelayChestFTUE = _needs->TutorialEvents.RequestDelayChestFTUE();
  // The engine gives marks here, too. Their counter isn't visible yet.
  _needs->GameData.MidRunShopCurrency().SyncVisualToData();
  const Data data = co_await _needs->CompletedStage.Create(std::move(event), /*isBestScore=*/false);
  _needs->StageBar.PlayStageEndCelebrationGreenBar();
  ReportStageCleared(*data, context.DidReachHighScoreThisSpin());
  // Not awaited, so this event can end while the second half still waits for the next stage. The
  // delay request moves along with it; after the last stage it ends with this method instead.
  if (!IsLastStage()) PlayPostStageCompletedAnimation(data, std::move(requestDelayChestFTUE)).Forget();
}

Task<> TutorialStageCompletedEventHandler::PlayPostStageCompletedAnimation(Data data, Hold requestDelayChestFTUE) {
  Hold chestTutorial = std::move(requestDelayChestFTUE);
  const Hold payment = HoldShownValues(_needs->GameData.StageCurrency(), _needs->GameData.StageCost());
  Hold paidStage = HoldShownValues(_needs->GameData.PresentStageIndex());
  const Hold notifications = _needs->RunNotifications.BlockImmediateNotifications();
  // Input stays free until then, because the player may have to answer something.
  co_await WaitForNextStage();
  co_await LetTheScriptSpeak();
  co_await UnlessClosed(ShowStageModifiersPopup(_needs->Scenes, data));
  // Ended by hand, because the hold would otherwise last until the bar's animation is over.
  chestTutorial.Dispose();

  const Hold input = TutorialHelper::BlockInputForAWhile();
  // Released before the animation, so that the new stage number shows while the bar moves.
  // `payment` stays until the end of the method.
  paidStage.Dispose();
  co_await _needs->StageBar.PlayPostStageCompletedAnimation(data);
  _needs->TutorialEvents.OnStageBalanceProgressBarChangedToNewStageFinished();
}

Task<> TutorialStageCompletedEventHandler::LetTheScriptSpeak() const {
  const Hold input = TutorialHelper::BlockInputForAWhile();
  co_await Pause(SecondsOfJoy);
  const auto token = Make<BubbleToken>();
  // Waits only if the event returns true. Otherwise the token might never be disposed of, and the
  // stage would hang with input locked.
  if (_needs->TutorialEvents.OnPreStageDifficultyModifiersAppear(token)) co_await token->Released.Wait();
}

}  // namespace client
