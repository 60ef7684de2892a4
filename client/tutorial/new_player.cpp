/*
 * Drives the scripted tutorial of the first two runs as one long coroutine. The constructor hides
 * the bars and locks input, then GameStarted() takes the services it needs from the run's scope,
 * unlocks input and awaits the steps of both runs in order. Before a step plays, its key and the
 * input state that the run asks for must fit. The helpers show bubbles, lock input around a wait
 * and hold the run's loop, mostly through local holds that undo their effect when the coroutine
 * leaves the block.
 */
#include "client/tutorial/new_player.h"

#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/spin_events.h"
#include "client/state/bars/return_back.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/overrides/stage_completed.h"
#include "client/tutorial/overrides/state_handlers.h"
#include "client/tutorial/overrides/tutorial_bridge.h"
#include "client/ui/descriptions/description_text.h"
#include "client/ui/overlays/tutorial_bubble_factory.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/dto/game_dto.h"
#include "platform/async/answer.h"
#include "platform/async/task_extensions.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using Script = TutorialManagerWorld2;

namespace {

// Keeps only a weak reference, so a node that is already gone when the hold ends is left alone.
Hold DestroyAtTheEnd(Node& node) {
  return Hold([shown = Weak<Node>(node)] {
    if (shown) shown->Destroy();
  });
}

}  // namespace

void TutorialConfig::Describe(Description<TutorialConfig>& type) {
  type.Member<&TutorialConfig::DelayBeforeStackingSynergiesShowUp>("_delayBeforeStackingSynergiesShowUp");
}

bool Script::ShouldRunTutorialWorld(const VarnholdResourceProvider& resourceProvider, const engine::GameDTO& gameDto) {
  return resourceProvider.IsCurrentGameIsTutorial(gameDto.WorldId);
}

// The script starts some frames after the run has appeared.
Script::TutorialManagerWorld2(const Needs& needs)
    : _needs(needs),
      _inputUntilGameStarted(TutorialHelper::BlockInputForAWhile()),
      _silentPictures(_needs.Texts.DisableDescriptionParserClick()) {
  // The hidden bars go into _withoutBars and not into _disposable, because GameStarted() empties
  // the latter when the script ends and the bars would come back in the middle of the run.
  _needs.TopBar.HideAll(BeneathAllPages).AddTo(_withoutBars);
  _needs.NavigationBar.Request(ReturnBackButtonModel::CreateHideNavBar("TutorialManagerWorld2", BeneathAllPages))
      .AddTo(_withoutBars);
  // Unlike the hiding above, this block is lifted as soon as the script ends.
  _needs.TopBar.BlockRequests("TutorialManagerWorld2").AddTo(_disposable);
}

TutorialStateType Script::StartTutorialStateType() const {
  using enum TutorialStateType;
  return _needs.PlayerData.RunNumber() == 2 ? NewTutorialRun2Stage1Spin1_Run2Intro : NewTutorialStart;
}

// Also covers a manager that is disposed of before GameStarted() has run, when input is still
// locked. After a finished script, _silentPictures and _disposable are disposed of here for the
// second time.
void Script::Dispose() {
  BaseTutorialManagerWorld::Dispose();
  _inputUntilGameStarted.Dispose();
  _silentPictures.Dispose();
  _disposable.Dispose();
  _withoutBars.Dispose();
}

Task<> Script::GameStarted() {
  const Ref<Scope> run(_needs.Tutorial.GameContainer().Get());
  // A guard instead of calls after the last step, so that it also runs when a step throws and the
  // coroutine unwinds.
  const Hold untilTheEnd([this] {
    _silentPictures.Dispose();
    _disposable.Dispose();
  });
  _inputUntilGameStarted.Dispose();
  // These three must be set before the first step: Reach() reads the first two, and
  // WaitForSpinClick() the third.
  _gameData = run->Get<GameDataController>();
  _mainGameStateController = run->Get<IMainGameStateController>();
  _tutorialGameEngineBridge = run->Get<TutorialGameEngineBridge>();
  // Overrides this for the rest of the run, because the last stage ends only after the script.
  run->Get<SpinEventsController>().OverrideHandler(run->Get<TutorialStageCompletedEventHandler>()).Detach();
  // Subscribes before any step runs, so that WaitForPicker() also knows of a picker that opened
  // while the script was busy elsewhere.
  _needs.TutorialEvents.PickerShowed().Subscribe([this] { _isPickerShown = true; }).AddTo(_disposable);
  _needs.TutorialEvents.PickerPick().Subscribe([this] { _isPickerShown = false; }).AddTo(_disposable);

  // Skips the pick at the end of the first stage. By then that stage counts as completed, but its three spins still
  // count.
  TutorialPickGameStateHandler& picks = run->Get<TutorialPickGameStateHandler>();
  // Keys read {run, stage, spin}. After three spins the first stage is completed, so the stage is
  // already 2, while the spin to come is still counted as 3 + 1 = 4. That gives {1, 2, 4} for the
  // first run and {2, 2, 4} for the second.
  picks.AssignPickersToSkips({{1, 2, 4}, {2, 2, 4}});

  // Waits while a state that needs no answer from the player is open. Otherwise Reach() would skip the steps after it.
  const bool isFirstRun = _needs.PlayerData.RunNumber() == 1;
  // Only the first run waits for the relic state to pass, because PlaySecondRun() has a step of
  // its own for it. The lambda may capture locals by reference, since they live in the coroutine's
  // frame until the wait is over.
  co_await WaitWhile(
      [&] { return picks.IsToSkip() || (isFirstRun && CheckInputStateType(typeid(engine::PreRelicPickInputState))); },
      Token());
  // Both scripts are awaited whatever the run number is. If play resumes in run 2, the steps of
  // run 1 drop out one by one, as Reach() returns false for keys that have passed.
  co_await PlayFirstRun();
  co_await PlaySecondRun();
}

// Example: the game restarts at the second spin of the first stage. {1, 1, 1} has passed, so that
// step is skipped. Reach<Pick>({1, 1, 2}) is on time, but the run asks for a spin, so it returns
// false as well. Reach<Spin>({1, 1, 2}) fits, and the script goes on from there.
Task<bool> Script::CheckStateAndInputStateAndWaitIfNeeded(TutorialStepKey key, std::type_index type) {
  using enum TutorialShouldShowStateType;
  const auto timing = [this, key] { return TutorialHelper::CheckState(_needs.PlayerData, *_gameData, key); };
  if (timing() == AlreadyPassed) co_return false;
  co_await WaitUntil([timing] { return timing() == OnTime; }, Token());

  if (_firstInputStateCheck && !CheckInputStateType(type)) co_return false;
  // Cleared only by the first step that fits. From then on the script keeps pace with the run, so
  // a different state means "not yet" and is waited for, where before it meant "skip".
  _firstInputStateCheck = false;
  co_await WaitForInputState(type);
  co_return true;
}

// Returns false while the run asks for nothing. typeid looks at the object's real type and
// compares it exactly, so a class derived from `type` doesn't match.
bool Script::CheckInputStateType(std::type_index type) const {
  const InputState state = _mainGameStateController->NextInputState().Value();
  const engine::IGameInputState* const asked = state.Get();
  return asked && typeid(*asked) == type;
}

Task<> Script::WaitForInputState(std::type_index type) const {
  return Next(_mainGameStateController->NextInputState().Where(
      [this, type](const InputState&) { return CheckInputStateType(type); }));
}

void Script::SetState(TutorialStateType state) const { _needs.Tutorial.SetState(state); }

// `completion` is already watching when it is passed in, so a tap on "Spin" or a pick made while
// the bubble is still open isn't lost. That is why the two can be awaited one after the other.
Task<> Script::PlayTutorialBubble(TutorialStateType state, Task<> completion) {
  FrameWithNoInputs().Forget();  // covers the screen from the next frame on
  SetState(state);
  {
    TutorialBubbleController& bubble = _needs.Bubbles.Create(state);
    // The inner block ends this hold, and so removes the bubble, before the follow-up state is
    // set.
    const Hold shown = DestroyAtTheEnd(bubble.GetNode());
    co_await AbandonOn(bubble.Activate(), Token());
    co_await completion;
  }
  // Relies on the numbering of TutorialStateType: directly after each state that is shown as a
  // bubble must come the state that follows it. An enumerator inserted between the two would be
  // set here instead.
  _needs.Tutorial.SetState(static_cast<TutorialStateType>(static_cast<int>(state) + 1), /*dontSend=*/true);
}

Task<> Script::PlayBubbleWithToken(TutorialStateType state, Task<Ref<Disposable>> token) {
  // The token is released only after the bubble has closed. That answers the wait in
  // TutorialStageCompletedEventHandler::LetTheScriptSpeak(), and the end of the stage goes on.
  const Hold taken(co_await token);
  co_await PlayTutorialBubble(state);
}

Task<> Script::WithNoInputs(Task<> event) const {
  const Hold input = TutorialHelper::BlockInputForAWhile();
  co_await event;
}

Task<> Script::DelayWithNoInputs(float durationToWait) const {
  const Hold input = TutorialHelper::BlockInputForAWhile();
  co_await DelaySeconds(durationToWait, Token());
}

Task<> Script::FrameWithNoInputs() const {
  const Hold input = TutorialHelper::BlockInputForAWhile();
  co_await Application::Loop().NextFrame(Token());
}

Task<> Script::ShowFingerOnSpinButtonUntilCancellationRequested(float delayBeforeShownFinger,
                                                                CancellationToken token) const {
  // Uses the caller's token and not Token(), because the caller doesn't await this task and ends
  // it by cancelling.
  co_await DelaySeconds(delayBeforeShownFinger, token);
  const Hold finger = DestroyAtTheEnd(_needs.FingerOnSpin.Create());
  co_await WaitUntil([token] { return token.IsCancelled(); });
}

Task<> Script::WaitForSpinClick() const { return Next(_tutorialGameEngineBridge->SpinClicked()); }

Task<> Script::WaitForPick() const { return Next(_needs.TutorialEvents.PickerPick()); }

Task<> Script::WaitForPicker() const {
  return WaitUntil([this] { return _isPickerShown; }, Token());
}

// The hook lets the run pass as long as its input state is the one from the moment of this call.
// At the first different state it reports the arrival and makes the run wait. Called before a
// spin, it therefore stops the run after that spin, before the next state is handled.
Script::HeldRun Script::HoldRunAtNextInputState() const {
  // Shared, because the hook and the returned hold both use them after this method has returned.
  const auto arrived = std::make_shared<Answer<>>(), released = std::make_shared<Answer<>>();
  const auto asked = _mainGameStateController->NextInputState();
  const auto hook = [arrived, released, asked, present = asked.Value()] {
    if (asked.Value() == present) return Task<>::CompletedTask();
    arrived->Give();
    return released->Wait();
  };

  DisposalList release;
  // Both entries are needed: the first removes the hook, so that later states pass freely, and the
  // second frees a run that is already waiting in it. If the run never got that far, the answer
  // simply has no one waiting for it.
  release.Add(_needs.TutorialEvents.SetFuncToHandleInputStateBeforeMainGameState(hook));
  release.Add(Hold([released] { released->Give(); }));
  return {AbandonOn(arrived->Wait(), Token()), std::move(release).AsSubscription()};
}

}  // namespace client
