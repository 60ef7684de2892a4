/*
 * Drives the spin button's animator and decides whether the button can be pressed. Game data sets
 * the animator's values for the remaining spins and the tutorial, while the button's state starts
 * the opening of a relic pick. During that opening _isOpening and a signal filter hold presses
 * back. The highlight of a relic slot, added at the end of the opening, lasts until the next input
 * state. A separate component shows its node by the kind of the open run.
 */
#include "client/run/controls/spin_button_animator.h"

#include <algorithm>
#include <limits>

#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/machine/relic_slot_focus.h"
#include "client/run/machine/transition_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/model/run/input_states.h"
#include "platform/motion/animator.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void SpinButtonAnimatorController::Describe(Description<SpinButtonAnimatorController>& type) {
  type.Members<&SpinButtonAnimatorController::_animator>();
}

void SpinButtonAnimatorController::OnEnable() {
  _needs->GameData.LastGameDto().Subscribe([this](const auto&) { ShowRemainingSpins(); }).AddTo(UntilDisabled());
  _needs->SpinButton.ButtonState()
      .Subscribe([this](ButtonStateType state) {
        _animator->SetBool("IsPreRelic", state == ButtonStateType::PreRelic);
        CheckAndSetPreRelicAnimation(state).Forget();
      })
      .AddTo(UntilDisabled());
  // The button looks ready only when a press counts, so not while the board grows or the button itself opens.
  const auto isReady = [](bool isEnabled, bool isInputLocked, bool isOpening) {
    return isEnabled && !isInputLocked && !isOpening;
  };
  // Three independent sources can block the button, and it becomes interactable again only when
  // none of them does.
  CombineLatest(isReady, _needs->SpinButton.SpinButtonInteractionEnabledState(),
                GameEventSystemSingleton::instance()->IsUsed(), _isOpening)
      .Subscribe([this](bool isReady) { GetNode().Get<Button>()->SetInteractable(isReady); })
      .AddTo(UntilDisabled());
  // The highlight belongs to one pick, so it must go as soon as the loop moves on to another
  // input.
  _needs->Loop.NextInputState()
      .Subscribe([this](const InputState&) { _relicSlotHightLightDisposables.DisposeItemsAndClear(); })
      .AddTo(UntilDisabled());
}

void SpinButtonAnimatorController::ShowRemainingSpins() {
  constexpr std::int64_t Plenty = std::numeric_limits<std::int32_t>::max();
  // The low spin look is a warning, so it is withheld when the stage is already paid for, and also
  // before the first stage is completed.
  const bool isSafe = _needs->GameData.StageCurrency().Data().Value() >= _needs->GameData.StageCost().Data().Value() ||
                      _needs->GameData.StagesCompleted() == 0;
  // The animator takes a 32-bit integer, so the 64-bit count is capped before the cast. With 3
  // spins left and the cost not reached it gets 3; once the cost is reached it gets the maximum,
  // the same as for a huge count.
  const std::int64_t spins = isSafe ? Plenty : std::min(_needs->GameData.RemainingSpins().Value(), Plenty);
  _animator->SetInteger("RemainingSpinAmount", static_cast<std::int32_t>(spins));
  const TutorialStateType step = _needs->Tutorial.TutorialState().Value();
  // Compares positions in the enum, so a step inserted between these two counts as tutorial as
  // well.
  _animator->SetBool("Tutorial", step >= TutorialStateType::TutorialStateStart &&
                                     step <= TutorialStateType::TutorialFirstStageCompleted);
}

Task<> SpinButtonAnimatorController::CheckAndSetPreRelicAnimation(ButtonStateType state) {
  // The exchange stores the new state even when the method returns here. A repeated PreRelic
  // therefore doesn't replay the opening, but leaving that state and coming back does.
  if (std::exchange(_lastKnownButtonStateType, state) == state || state != ButtonStateType::PreRelic) co_return;
  // Not awaited: presses are blocked from the change of state on, also while the map's exit
  // animation is still playing. The time of opening thus runs from here and not from the trigger
  // below.
  IgnorePressesWhileOpening().Forget();
  co_await WhenFalse(_needs->Transition.IsPlayingMapExitAnimation());
  _animator->SetTrigger("PlayPreRelicOpen");
  // Read after the wait, because the loop may have moved on meanwhile. If it is no longer at a
  // relic pick, or there are no relic slots, nothing is highlighted.
  const auto pick = _needs->Loop.NextInputState().Value().As<engine::PreRelicPickInputState>();
  if (pick && _needs->RelicSlots) {
    _relicSlotHightLightDisposables.Add(_needs->RelicSlots->FocusFirstEmptySlot(pick->RelicPickHeroType.has_value()));
  }
}

// Ignores presses for a moment, so that a player who taps quickly sees first that the button has changed.
Task<> SpinButtonAnimatorController::IgnorePressesWhileOpening() {
  // The filter works on the signal and the flag on the button's looks. Both are held by local
  // objects, so they are released together when the coroutine ends, even if the delay is cut short
  // by the destruction of the node.
  const Hold filter =
      _needs->Signals.SetFilter([](const std::type_info& signal) { return signal == typeid(SpinButtonClickedSignal); });
  _isOpening.Set(true);
  const Hold opening([this] { _isOpening.Set(false); });
  co_await DelaySeconds(SecondsOfOpening, DestroyToken());
}

void ShowOnDailyChallengeOnly::Awake() {
  // Follows the current game and not just its state at Awake. Without a game the node is hidden.
  GameDataController::Instance()
      .Subscribe([this](Ptr<GameDataController> game) { GetNode().SetActive(game && game->IsInChallenge()); })
      .AddTo(UntilDestroyed());
}

}  // namespace client
