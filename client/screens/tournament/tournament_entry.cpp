#include "client/screens/tournament/tournament_entry.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/tournament_screens.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/tournament/tournament_popups.h"
#include "client/ui/fader/game_event_system.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/tournament_responses.h"

namespace client {

using namespace platform;

Ptr<const engine::GameRunOverviewDTO> FindTournamentRun(const PlayerDataController& playerData) {
  const engine::GameRunsOverviewDTO& runs = playerData.LastPlayerDto().Value()->GameRunsOverviewDto;
  for (const auto& hero : NamedValues<engine::HeroType>()) {
    if (const auto run = runs.GetGameOverview(hero.Value, engine::GameModeType::Tournament)) return run;
  }
  return nullptr;
}

Task<> TournamentEntry::Enter(SceneConsts centre, engine::HeroType hero, bool isRestart) {
  if (std::exchange(_isBusy, true)) co_return;
  const Hold busy([this] { _isBusy = false; });
  const auto isRegistered = _playerProfileContext.HasRealServerProfile();
  if (!isRegistered.Value()) co_await ShowRegistrationPopup(_scenes, /*showWelcomeToTournamentTitle=*/true);
  if (!isRegistered.Value()) co_return;
  std::optional<engine::HeroType> chosen = hero;
  if (isRestart) chosen = co_await ShowTournamentRestartPopup(_scenes, hero);
  if (!chosen) co_return;

  Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  co_await _scenes.UnloadScene(centre, /*logError=*/false);
  if (isRestart && !_gameData.IsInTournament()) co_await EndRunInTheBackground(hero);
  lock.Dispose();
  if (!isRestart) co_return co_await _gameController.StartNewTournament(/*toHandleGameOver=*/false, hero);
  co_await _gameController.StartNewGame({.ToHandleGameOver = _gameData.IsInTournament(),
                                         .Hero = chosen,
                                         .ToStartTournament = true,
                                         .IsTournamentRestart = true});
}

// The engine ends only the active run, and would otherwise hand the old one back.
Task<> TournamentEntry::EndRunInTheBackground(engine::HeroType hero) {
  const auto resumed = co_await _metaEngineBridge.StartTournament(hero);
  if (IsValidResponse(resumed->Result, OnRefusal::KeepQuiet)) co_await _metaEngineBridge.EndGame();
}

}  // namespace client
