#include "client/run/loop/game_state_controller.h"

#include <fmt/format.h>

#include "client/analytics/events/player.h"
#include "client/contracts/active_game_status.h"
#include "client/contracts/grants.h"
#include "client/contracts/notices.h"
#include "client/events/game_events.h"
#include "client/events/signals.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/state/heroes/home_hero.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/windows/common_windows.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/tournament_responses.h"
#include "platform/core/log.h"
#include "platform/device/application_events.h"
#include "platform/reactive/signal_bus.h"
#include "platform/text/localization.h"

namespace client {

using namespace platform;

struct GameStateController::GameStartData {
  ActiveGameStatus Status;
  engine::HeroType HeroType;
  bool IsTournament = false;
};

Task<> GameStateController::StartNewGame(NewGame game) { co_await Start(game); }

Task<bool> GameStateController::Start(NewGame game) {
  if (std::exchange(_isStarting, true)) co_return false;
  const engine::HeroType hero = game.Hero.value_or(_needs.PlayerData.SelectedHero().Value());
  if (!game.ToStartTournament) HomeHero().Set(hero);
  Hold betweenRuns;  // blocks refreshes of the player
  if (game.ToHandleGameOver) {
    co_await HandleGameOver(game.IsRestartFromHeroCenterRestart);
    betweenRuns = _needs.PlayerData.LockNewPlayerData();
  }
  _needs.ShownHero.ChangeToVisualHero(hero);
  co_await _needs.ShownHero.RequestSyncVisualHeroWithEngine();
  EventBus::Raise(NewGameStartingEvent{});
  co_await _needs.Scenes.UnloadGame();
  std::optional<GameStartData> start = co_await AskForRun(game, _needs.ShownHero.VisualSelectedHero().Value());
  if (!start) {
    CrashlyticsBridge::LogException("FailedToStartNewGame");
    co_await StartTheGameAnew();
    co_return false;
  }

  // Computes the world's index from the answer, because the mirrors still have the old run.
  const auto worldIndex = GetHeroWorldIndex(_needs.Resources, start->Status.ActiveGame->WorldId, start->HeroType);
  _needs.Signals.Fire(NewGameStartedSignal{.HeroType = start->HeroType,
                                           .WorldIndex = worldIndex.value_or(-1),
                                           .WorldId = start->Status.ActiveGame->WorldId,
                                           .IsChallenge = game.ToStartTournament,
                                           .IsEndingPreviousGame = game.ToHandleGameOver,
                                           .HeroRunNumber = start->Status.ActiveGame->RunNumber});
  start->Status.IsTournamentRestart = game.IsTournamentRestart;
  betweenRuns.Dispose();
  co_await _needs.Scenes.ShowGame(std::move(start->Status));
  co_return start->IsTournament;
}

// By now the screen is empty. Restarting the game finds a run, or tells the player why there is none.
Task<> GameStateController::StartTheGameAnew() {
  co_await GenericWindowsController::instance()->ConfirmWindow().Show(
      TheLocalization().Translate("Startup/No Run Text"), ScriptLocalization::Code::Error(),
      TheLocalization().Translate("Startup/Play On"));
  TheApplicationEvents().WantsToRestart = true;
}

Task<std::optional<GameStateController::GameStartData>> GameStateController::AskForRun(NewGame game,
                                                                                       engine::HeroType hero) {
  if (game.ToStartTournament) {
    auto start = Accept(*co_await _needs.MetaBridge.StartTournament(hero), hero, "tournament");
    if (start) {
      start->IsTournament = true;
      co_return start;
    }
    _needs.Toasts.RequestToShowGeneralError(ScriptLocalization::Code::Failed_To_Start_Tournament(),
                                            ScriptLocalization::Code::Starting_a_Normal_Game_Instead());
    HomeHero().Set(hero);
  } else if (game.RestartSecondTutorialRun) {
    co_return Accept(*co_await _needs.MetaBridge.StartTutorialWorld(), engine::HeroType::StartingHero, "game");
  }
  co_return Accept(*co_await _needs.MetaBridge.StartNewGame(hero), hero, "game");
}

template <class Response>
std::optional<GameStateController::GameStartData> GameStateController::Accept(const Response& response,
                                                                              engine::HeroType hero,
                                                                              std::string_view what) {
  if (!ApplyPlayer(response, _needs.PlayerData)) {
    CrashlyticsBridge::Log(fmt::format("Could not start new {} from server: {}", what, ToString(response.Result)));
    return std::nullopt;
  }
  return GameStartData{ActiveGameStatus::Of(response, /*didStartFromAppLaunch=*/false, false), hero};
}

Task<> GameStateController::StartNewTournament(bool toHandleGameOver, engine::HeroType hero) {
  const auto isOn = [this] { return static_cast<bool>(_needs.Tournament.TournamentData().Value()); };
  const bool hasBegun =
      co_await Start({.ToHandleGameOver = toHandleGameOver, .Hero = hero, .ToStartTournament = isOn()});
  if (hasBegun && isOn()) SafeSendAnalytics([&] { ReportTournamentStart(hero); });
}

void GameStateController::ReportTournamentStart(engine::HeroType hero) {
  const std::optional<DateTime> startTime = _needs.Tournament.GetCurrentTournamentStartTime();
  if (!startTime) {
    throw Exception(fmt::format("Tried to get starting time for tournament {} but it was null.", ToString(hero)));
  }
  std::vector<std::string> titles;
  for (const auto& modifier : _needs.Tournament.TournamentData().Value()->Modifiers)
    titles.push_back(modifier->Title());
  _needs.Analytics.Send(TournamentStartRunAnalyticsEvent{hero, std::move(titles), *startTime});
}

Task<Ref<engine::EndGameResponse>> GameStateController::HandleGameOver(bool isRestartFromHeroCenterRestart) {
  try {
    GameDataController& game = _needs.GameData;
    const bool didFinishAllStages = game.IsWorldCompleted();
    _needs.Analytics.OnGameEnded(_needs.RunAnalytics, game, didFinishAllStages, isRestartFromHeroCenterRestart);
    const auto response = co_await _needs.Bridge.EndGame();
    ApplyPlayer(*response, _needs.PlayerData);
    co_return response;
  } catch (const std::exception& error) {
    Log::Exception(error);
    co_return nullptr;
  }
}

}  // namespace client
