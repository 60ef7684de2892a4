/*
 * Shows the lobby with its navigation bar and announces it twice: by an event as soon as both
 * scenes are loaded, and by a signal after the caller's own wait. The controller keeps the
 * player's counters shown for as long as it lives, and makes its canvases transparent while a hide
 * request is held. StopRenderingLobby gets such a hold for callers that know only the scenes.
 */
#include "client/screens/spare/lobby.h"

#include "client/contracts/screens/lobby.h"
#include "client/events/game_events.h"
#include "client/events/signals.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/notifications.h"
#include "client/state/shop/piggy_bank.h"
#include "client/ui/flights/targetable.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

// Takes its arguments by value, because it can still be waiting after ShowLobby has ended and its
// parameters are gone.
Task<> TellOfArrival(TransitionedToLobbySource source, Task<> waitBeforeSignal) {
  co_await waitBeforeSignal;
  TheScenes().Global().Get<SignalBus>().Fire(TransitionedToGameSignal{source});
}

}  // namespace

Task<> ShowLobby(ScenesController& scenes, TransitionedToLobbySource source, Task<> waitBeforeSignal) {
  co_await scenes.Show(SceneConsts::Lobby);
  co_await scenes.LoadScene(SceneConsts::NavigationBar);
  EventBus::Raise(LobbySceneLoaded{});
  // Isn't awaited, so ShowLobby ends without regard to how long waitBeforeSignal takes.
  TellOfArrival(source, std::move(waitBeforeSignal)).Forget();
}

void HideLobby(ScenesController& scenes) { scenes.Hide(SceneConsts::Lobby); }

Hold StopRenderingLobby(const ScenesController& scenes) {
  const Weak<SceneController> lobby = scenes.GetLoadedSceneController(SceneConsts::Lobby);
  // If the lobby isn't loaded, there is nothing to hide and the caller gets an empty hold, which
  // it can keep in the same way.
  return lobby ? lobby->GetNode().Get<LobbySceneController>()->RequestHide() : Hold();
}

void LobbySceneController::Describe(Description<LobbySceneController>& type) {
  type.Base<SceneController>().Members<&LobbySceneController::_canvasesForStopRendering>();
}

void LobbySceneController::Awake() {
  SceneController::Awake();
  KeepCountersInSight();
  PiggyBankLoginAutoShowNotification::AddIfNeeded(_needs->Notifications, _needs->PiggyBank);
  _hideSharedResource.OnSharedResourceAccessStatusChange()
      .Subscribe([this](bool shouldHide) {
        // Changes only the alpha and leaves the nodes active, so showing the lobby again needs no
        // more than setting it back to 1.
        for (const Weak<CanvasGroup>& canvas : _canvasesForStopRendering) canvas->SetAlpha(shouldHide ? 0 : 1);
      })
      .AddTo(UntilDestroyed());
}

void LobbySceneController::KeepCountersInSight() {
  using enum TargetableType;
  for (const TargetableType type : {HardCurrency, SoftCurrency, HeroExperience, Energy}) {
    // Doesn't report a missing counter for energy, because no bar has one.
    const Weak<Targetable> counter = _needs->Targets.GeFlyTarget(type, /*logError=*/type != Energy);
    // The result is tied to this controller's life, so the counter isn't released when this method
    // returns.
    if (counter) counter->ShowAcquire().AddTo(UntilDestroyed());
  }
}

}  // namespace client
