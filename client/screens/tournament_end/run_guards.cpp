#include "client/screens/tournament_end/run_guards.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/run/machine/run_end.h"
#include "client/screens/connection/no_internet_popup.h"
#include "client/screens/tournament_end/tournament_game_over.h"
#include "client/utils/async/pause.h"
#include "engine/model/notifications/tournament.h"
#include "platform/device/application_events.h"

namespace client {

using namespace platform;

namespace {

constexpr float SecondsThatAStatusMustHold = 5;

Subscription OnReturnToTheGame(std::function<void()> action) {
  return TheApplicationEvents().FocusChanged.Add([action](bool isFocused) {
    if (isFocused) action();
  });
}

class NoInternetImmediateNotification final : public IImmediateNotification {
 public:
  explicit NoInternetImmediateNotification(NoInternetPopupType type) : _type(type) {}

  Task<bool> Handle(ScenesController& scenes, InputState) override {
    co_await ShowNoInternetPopup(scenes, _type);
    co_return true;
  }

 private:
  NoInternetPopupType _type;
};

}  // namespace

void TournamentOnFocusVerifier::Initialize() {
  if (_needs.GameData.IsInTournament()) _returns = OnReturnToTheGame([this] { GameFocused().Forget(); });
}

Task<> TournamentOnFocusVerifier::GameFocused() {
  if (std::exchange(_isBusy, true)) co_return;
  const Hold busy([this] { _isBusy = false; });
  // The answer isn't needed. During the request, the engine notices that the tournament is over.
  co_await UnlessClosed(_needs.MetaBridge.GetTournaments(std::nullopt));
  const bool isEndBeingTold = std::ranges::any_of(_needs.Notifications.Notifications(), [](const auto& news) {
    return Is<engine::TournamentEndedNotification>(*news);
  });
  if (isEndBeingTold || !_needs.Claims.Pending().empty() ||
      !IsTournamentExpired(_needs.Clock, *_needs.GameData.LastGameDto().Value()))
    co_return;
  if (const Hold end = _needs.End.Take())
    co_await EndTournamentGameAndStartNewNormalGameWithSameHero(_needs.Runs, _needs.GameData);
}

void TournamentSyncedController::Initialize() {
  if (!_needs.GameData.IsInTournament()) return;
  _returns = OnReturnToTheGame([this] { _told = Told::Nothing; });
  CheckServerSyncStatus().Forget();
}

void TournamentSyncedController::Dispose() {
  _returns.Dispose();
  if (_lastNotification) _needs.Notifications.RemoveImmediateNotification(_lastNotification);
}

Task<> TournamentSyncedController::CheckServerSyncStatus() {
  for (;;) {
    const std::optional<bool> before = ConsumeToLastEngineMessage();
    co_await Pause(SecondsThatAStatusMustHold);
    if (before && ConsumeToLastEngineMessage().value_or(*before) == *before) Tell(*before);
  }
}

std::optional<bool> TournamentSyncedController::ConsumeToLastEngineMessage() {
  std::optional<bool> didSync;
  while (const auto status = _needs.Engine.PopEngineNextMessage<engine::TournamentScoreSyncStatusMessage>()) {
    didSync = status->DidSync;
  }
  return didSync;
}

void TournamentSyncedController::Tell(bool didSync) {
  if (IsTournamentExpired(_needs.Clock, *_needs.GameData.LastGameDto().Value())) return;
  if (_told != (didSync ? Told::Warning : Told::Nothing)) return;
  _told = didSync ? Told::AllClear : Told::Warning;
  if (_lastNotification) _needs.Notifications.RemoveImmediateNotification(_lastNotification);
  _lastNotification = Make<NoInternetImmediateNotification>(didSync ? NoInternetPopupType::InTournamentInternetSynced
                                                                    : NoInternetPopupType::InTournamentNoInternet);
  _needs.Notifications.AddImmediateNotification(_lastNotification);
}

}  // namespace client
