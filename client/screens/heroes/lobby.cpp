/*
 * Prepares the lobby when it awakes: it keeps the player's counters shown, adds the piggy bank's
 * notification if needed, and makes its canvases transparent while a request to hide is held.
 * Awake uses the injected pointers, so Inject must come before it.
 */
#include "client/screens/heroes/lobby.h"

#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/notifications.h"
#include "client/state/shop/piggy_bank.h"
#include "client/ui/flights/targetable.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void LobbySceneController::Describe(Description<LobbySceneController>& type) {
  type.Base<SceneController>().Members<&LobbySceneController::_canvasesForStopRendering>();
}

void LobbySceneController::Inject(const TargetableProviderHolder& targetableProvider,
                                  const PiggyBankClientData& piggyBank, EngineNotificationsContainer& notifications) {
  _targetableProvider = targetableProvider;
  _piggyBank = piggyBank;
  _notifications = notifications;
}

void LobbySceneController::Awake() {
  SceneController::Awake();
  KeepCountersInSight();
  PiggyBankLoginAutoShowNotification::AddIfNeeded(*_notifications, *_piggyBank);
  _hideSharedResource.OnSharedResourceAccessStatusChange()
      .Subscribe([this](bool shouldHide) {
        // Only the alpha changes, so the nodes stay active and whatever depends on that goes on.
        for (const Weak<CanvasGroup>& canvas : _canvasesForStopRendering) canvas->SetAlpha(shouldHide ? 0 : 1);
      })
      .AddTo(UntilDestroyed());
}

void LobbySceneController::KeepCountersInSight() {
  using enum TargetableType;
  for (const TargetableType type : {HardCurrency, SoftCurrency, HeroExperience, Energy}) {
    // No bar shows energy.
    const Weak<Targetable> counter = _targetableProvider->GeFlyTarget(type, /*logError=*/type != Energy);
    // A counter without a target is skipped. The others are held in sight until the scene is
    // destroyed.
    if (counter) counter->ShowAcquire().AddTo(UntilDestroyed());
  }
}

}  // namespace client
