// The steps of a new player's two runs. The texts, and what they point at, are in scenes/tutorial.yaml.
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/new_player.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/model/entity/metadata_references.h"
#include "engine/model/events/game_events.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "platform/async/task_extensions.h"

namespace client {

using namespace platform;
using Script = TutorialManagerWorld2;
using enum TutorialStateType;

namespace {

using Spin = engine::PreSpinInputState;
using Pick = engine::EntityPickInputState;
using PreRelicPick = engine::PreRelicPickInputState;
using GameOver = engine::GameOverInputState;

// The relic that the consolation chest always contains.
Guid TutorialFirstRelicPickId(const VarnholdResourceProvider& resources) {
  // Both nested configs must be present, as they are dereferenced without a check.
  return resources.GetGameConfig().Data().PremiumShopConfig->RelicShopConfig->RelicChestFtueConfig.FreeUpgradeItemId;
}

// A component also reports that it has acted if it has found nothing to act on.
bool HasTargets(Ptr<const engine::ComponentActivatedEvent> event) {
  // Either list may be null, which counts the same as empty. One filled list is enough: no cells
  // but a single entity gives true.
  const auto cells = event->TargetCellCoords();
  const auto entities = event->TargetInstanceIds();
  return (cells && !cells->empty()) || (entities && !entities->empty());
}

}  // namespace

// The steps must stand in the order in which the run reaches them, because a key that is still to
// come blocks everything below it. The last number is the spin to come, so the pick after the
// first spin already has spin 2: Spin {1, 1, 1}, Pick {1, 1, 2}, Spin {1, 1, 2}, Pick {1, 1, 3}.
Task<> Script::PlayFirstRun() {
  if (co_await Reach<Spin>({1, 1, 1})) co_await ExplainTheFirstSpin();
  if (co_await Reach<Pick>({1, 1, 2})) co_await ExplainTheFirstPick();
  if (co_await Reach<Spin>({1, 1, 2})) co_await ExplainNeighbours();
  if (co_await Reach<Pick>({1, 1, 3})) co_await ExplainTheSecondPick();
  if (co_await Reach<Spin>({1, 1, 3})) co_await ExplainStackingSynergies();
  if (co_await Reach<Spin>({1, 2, 1})) co_await ExplainTheSteepToll();
  // Has the same key and state as the step above. If the player hasn't spun since the bubble
  // closed, it fits at once and only moves the tutorial state on.
  if (co_await Reach<Spin>({1, 2, 1})) SetState(NewTutorialRun1Stage2Spin1_NormalSpin);
  if (co_await Reach<Pick>({1, 2, 2})) SetState(NewTutorialRun1Stage2Spin2_NormalPicker);
  if (co_await Reach<Spin>({1, 2, 2})) SetState(NewTutorialRun1Stage2Spin2_NormalSpin);
  // Two spins of the second stage are over by now, so the count stands at 3.
  if (co_await Reach<GameOver>({1, 2, 3})) co_await PresentTheParcel();
}

Task<> Script::PlaySecondRun() {
  // The relic state comes before the pick and shares its key. Only the state type tells these
  // steps apart.
  if (co_await Reach<PreRelicPick>({2, 1, 1})) SetState(NewTutorialRun2Stage1Spin1_PreRelicPick);
  if (co_await Reach<Pick>({2, 1, 1})) co_await ExplainTheRelicPick();
  if (co_await Reach<Spin>({2, 1, 1})) co_await PointAtSpinIfThePlayerHesitates();
  if (co_await Reach<Pick>({2, 1, 2})) {
    // WaitForPick() is called before the bubble is created, so it sees a pick made at any time
    // from then on. The bubble stays until the pick is made.
    co_await PlayTutorialBubble(NewTutorialRun2Stage1Spin2_SymbolInteractsWithRelic, WaitForPick());
  }
  if (co_await Reach<Spin>({2, 1, 2})) SetState(NewTutorialRun2Stage1Spin2_NormalSpin);
  if (co_await Reach<Pick>({2, 1, 3})) {
    co_await PlayTutorialBubble(NewTutorialRun2Stage1Spin3_PickPrincess, WaitForPick());
  }
  if (co_await Reach<Spin>({2, 1, 3})) co_await PraiseTheFirstStage();
  if (co_await Reach<Spin>({2, 2, 1})) SetState(NewTutorialRun2Stage2Spin1_NormalSpin);
  if (co_await Reach<Pick>({2, 2, 2})) SetState(NewTutorialRun2Stage2Spin2_NormalPicker);
  if (co_await Reach<Spin>({2, 2, 2})) SetState(NewTutorialRun2Stage2Spin2_NormalSpin);
  // This key is reached while the winning spin plays. The stage counts as completed by then, but its two spins still
  // count.
  if (co_await Reach<Spin>({2, 3, 3})) SetState(NewTutorialEnded);
}

Task<> Script::ExplainTheFirstSpin() {
  // These sounds would otherwise play on while a bubble is open.
  const Hold silence =
      _needs.Audio.SetAudioLinkTypesToDisable({AudioLinkType::CoinsCounterFill, AudioLinkType::StageBarFillToSlider});
  co_await DelayWithNoInputs(0.6f);

  // Both tasks must exist before the first bubble, since the tap that starts the spin happens
  // while it is open. If one of the events comes during a later bubble, its task is already
  // completed when it is awaited.
  const Task<> gainsShown = Next(_needs.TutorialEvents.ShowCellCoinGainDisplay());
  const Task<> barChanged = Next(_needs.TutorialEvents.StageBalanceProgressBarChange());
  // Keeps the run from handling the pick until the last bubble of this step has closed. The hold
  // ends with the method.
  const HeldRun run = HoldRunAtNextInputState();
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin1_FingerOnSpinButton, WaitForSpinClick());
  co_await WithNoInputs(gainsShown);
  co_await DelayWithNoInputs(0.5f);
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin2_StopAfterCellGain);
  co_await WithNoInputs(barChanged);
  // The bar has changed by now, but the spin may still be playing. This waits until the run stands
  // at its next state, so that the bubble interrupts nothing.
  co_await WithNoInputs(run.IsWaiting);
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin2_StopWhileProgressBarFill);
}

Task<> Script::ExplainTheFirstPick() {
  co_await DelayWithNoInputs(1.1f);
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin2_ShowPickerInfo);
  // Input stays locked for the frame between the two bubbles, so a tap can't land while neither is
  // open.
  co_await FrameWithNoInputs();
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin2_ShowPickerFinger, WaitForPick());
  co_await WaitForInputState(typeid(Spin));
}

Task<> Script::ExplainNeighbours() {
  // Skips reports without targets, so the explanation waits for a symbol that really affected
  // something.
  const Task<> helped = Next(_needs.TutorialEvents.ComponentActivated().Where(HasTargets));
  const HeldRun run = HoldRunAtNextInputState();
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin2_FingerOnSpinButton, WaitForSpinClick());
  // If no symbol helps another, waits for the end of the spin, because the bubble would stop the coins in their flight.
  co_await WithNoInputs(WhenAny({helped, run.IsWaiting}));
  co_await DelayWithNoInputs(0.5f);
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin3_StopAfterCellGain);
  // The run is still held here. The hook compares the new state with the old one, so the state is
  // already visible when the run stops, and this wait can end before the run handles the pick.
  // Leaving the method then lets it go on.
  co_await WaitForInputState(typeid(Pick));
}

Task<> Script::ExplainTheSecondPick() {
  // The previous step ends as soon as the pick state is known, which can be before the picker is
  // on screen. The bubbles need the picker itself.
  co_await WaitForPicker();
  co_await DelayWithNoInputs(0.8f);
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin3_ShowPickerInfo);
  co_await FrameWithNoInputs();
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin3_ShowPickerFinger, WaitForPick());
  // The next bubble is about the spin that follows, but no Reach() stands before it, so the method
  // has to wait for that state itself.
  co_await WaitForInputState(typeid(Spin));
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin3_BalanceVsTarget);
}

Task<> Script::ExplainStackingSynergies() {
  // Takes any activation, with or without targets, unlike the step for neighbours.
  const Task<> activated = Next(_needs.TutorialEvents.ComponentActivated());
  const Task<> completed = Next(_needs.TutorialEvents.StageCompletedEventStarted());
  // If the stage ends while the synergies bubble is still open, this task keeps the token until
  // PlayBubbleWithToken() takes it. The end of the stage waits for as long.
  const auto token = Next(_needs.TutorialEvents.PreStageDifficultyModifiersAppear());
  const Task<> countedOver = Next(_needs.TutorialEvents.StageProgressBarFinishedAnimation());
  co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin3_FingerOnSpinButton, WaitForSpinClick());
  // A spin in which no component acts would never complete `activated`. The completed stage then
  // ends the wait, and the synergies bubble is left out.
  co_await WithNoInputs(WhenAny({activated, completed}));
  if (activated.IsCompleted()) {
    co_await DelayWithNoInputs(_needs.Config.DelayBeforeStackingSynergiesShowUp);
    co_await PlayTutorialBubble(NewTutorialRun1Stage1Spin4_StackingSynergies);
  }
  co_await PlayBubbleWithToken(NewTutorialRun1Stage1Spin4_Stage1Completed, token);
  // Ends the step only when the bar has finished, so that the first bubble of the next stage
  // doesn't cut into its animation.
  co_await countedOver;
}

Task<> Script::ExplainTheSteepToll() {
  // After a restart, the last stage's coins are only now being counted down. Waits for that, because the bubble would
  // interrupt it.
  co_await DelayWithNoInputs(0.2f);
  co_await PlayTutorialBubble(NewTutorialRun1Stage2Spin1_OhNoInfo);
}

Task<> Script::PresentTheParcel() {
  SetState(NewTutorialRun1Stage2Spin3_WorldFailed);
  co_await Next(_needs.TutorialEvents.RunFinishedContinueInputClicked());
  co_await PlayTutorialBubble(NewTutorialRun1Stage2Spin3_ShowChestBubbleScreen);
}

Task<> Script::ExplainTheRelicPick() {
  // Reach<Pick>() has just confirmed the type of this state, so the cast fits.
  const auto pick = _mainGameStateController->NextInputState().Value().As<const Pick>();
  const auto& options = pick->EntityMetadataReferencesList;
  // Only the first option is compared. If the relic is there, the bubble for option 1 is shown; in
  // every other case, even with an empty list, the one for option 2.
  const bool isLeftOption =
      !options.empty() && options.front()->EntityId() == TutorialFirstRelicPickId(_needs.Resources);
  co_await WaitForPicker();
  co_await PlayTutorialBubble(
      isLeftOption ? NewTutorialRun2Stage1Spin1_RelicInfoOption1 : NewTutorialRun2Stage1Spin1_RelicInfoOption2,
      WaitForPick());
}

// The finger's task runs beside the wait for the tap and so can't hold up the step. It is due
// after 3 seconds.
Task<> Script::PointAtSpinIfThePlayerHesitates() {
  SetState(NewTutorialRun2Stage1Spin1_ShowSpinIf3SecondsPassed);
  const CancellationSource pointing;
  // Cancels on every way out of the method, also when the wait for the tap is broken off. Without
  // it, the finger would stay on screen.
  const Hold untilTheSpin([pointing] { pointing.Cancel(); });
  ShowFingerOnSpinButtonUntilCancellationRequested(3, pointing.Token()).Forget();
  co_await WaitForSpinClick();
}

Task<> Script::PraiseTheFirstStage() {
  SetState(NewTutorialRun2Stage1Spin3_NormalSpin);
  // The argument is evaluated before anything is awaited, so the watch for the token begins before
  // the player spins.
  co_await PlayBubbleWithToken(NewTutorialRun2Stage1Spin4_Stage1Completed,
                               Next(_needs.TutorialEvents.PreStageDifficultyModifiersAppear()));
}

}  // namespace client
