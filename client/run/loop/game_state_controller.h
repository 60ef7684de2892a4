// Ends runs and starts new ones. It is part of the scene that it unloads, but its own coroutine keeps it in memory
// until it is done.
#pragma once

#include "client/contracts/run/game_controller.h"

namespace engine {
class IAnalyticsEventProvider;
}  // namespace engine

namespace platform {
class SignalBus;
}

namespace client {

struct ActiveGameStatus;
class AnalyticsManager;
class GameDataController;
class GameEngineBridge;
class HeroesVisualContext;
class IMetaEngineBridge;
class IToastProvider;
class PlayerDataController;
class ScenesController;
class TournamentContext;
class VarnholdResourceProvider;

class GameStateController final : public IGameController {
 public:
  struct Needs {
    GameEngineBridge& Bridge;
    IMetaEngineBridge& MetaBridge;
    ScenesController& Scenes;
    HeroesVisualContext& ShownHero;
    PlayerDataController& PlayerData;
    GameDataController& GameData;
    TournamentContext& Tournament;
    platform::SignalBus& Signals;
    AnalyticsManager& Analytics;
    engine::IAnalyticsEventProvider& RunAnalytics;
    IToastProvider& Toasts;
    const VarnholdResourceProvider& Resources;
  };
  explicit GameStateController(const Needs& needs) : _needs(needs) {}

  platform::Task<> StartNewTournament(bool toHandleGameOver, engine::HeroType hero) override;
  // Does nothing while another run is being started.
  platform::Task<> StartNewGame(NewGame game) override;
  platform::Task<platform::Ref<engine::EndGameResponse>> HandleGameOver(bool isRestartFromHeroCenterRestart) override;

 private:
  struct GameStartData;

  // Returns whether the new run is a tournament's.
  platform::Task<bool> Start(NewGame game);
  platform::Task<std::optional<GameStartData>> AskForRun(NewGame game, engine::HeroType hero);
  template <class Response>
  std::optional<GameStartData> Accept(const Response& response, engine::HeroType hero, std::string_view what);
  static platform::Task<> StartTheGameAnew();
  void ReportTournamentStart(engine::HeroType hero);

  const Needs _needs;
  bool _isStarting = false;
};

}  // namespace client
