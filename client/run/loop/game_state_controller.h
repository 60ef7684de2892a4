// Ends runs and starts new ones. It lives in the scene that it unloads, and is kept in memory by its own work.
#pragma once

#include "client/contracts/run/game_controller.h"

namespace engine {
class IAnalyticsEventProvider;
struct RunView;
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
  // While one start is under way, another does nothing.
  platform::Task<> StartNewGame(NewGame game) override;
  platform::Task<platform::Ref<engine::EndGameResponse>> HandleGameOver(bool isRestartFromHeroCenterRestart) override;

 private:
  struct GameStartData;

  // Whether a tournament has begun with it.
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
