#include "client/screens/bars/tournament_top_bar.h"

#include "client/integration/mirrors/game_data.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/tournament/tournament_context.h"

namespace client {

void TournamentTopBarController::Initialize() {
  if (!_needs.GameData.IsInTournament()) return;
  _needs.TopBar.ShowTournament(BeneathAllPages, {TopBarItemType::Tournament}, SettingsIcon::Shown, _remainingTime)
      .AddTo(_disposables);
  _needs.Tournament.TournamentOfflineData()
      .Subscribe([this](const TournamentContext::Countdown& countdown) {
        _seconds =
            countdown->SecondsToNextTournament().Subscribe([this](std::int32_t left) { _remainingTime.Set(left); });
      })
      .AddTo(_disposables);
}

void TournamentTopBarController::Dispose() {
  _seconds.Dispose();
  _disposables.Dispose();
}

}  // namespace client
