// Decides with the player whether a run that is out of spins goes on. If it doesn't, or the engine refuses, the run is
// closed and the next begins. Closing the game meanwhile decides nothing.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/screens/revive/game_over_data.h"

namespace engine {
class IAnalyticsEventProvider;
struct ReviveResponse;
}  // namespace engine

namespace client {

class AnalyticsManager;
class AudioLinkManager;
class GameEngineBridge;
class RunFinishedFlow;
class TournamentGameOver;
class ScenesController;

class GameOverStateHandler final : public GameStateHandler<engine::GameOverInputState> {
 public:
  GameOverStateHandler(GameDataController& gameData, GameEngineBridge& gameEngineBridge, ScenesController& scenes,
                       engine::IAnalyticsEventProvider& runAnalytics, AnalyticsManager& analytics,
                       IKinoaMessagesController& inbox, const ShopContext& shop, AudioLinkManager& audioLink,
                       RunFinishedFlow& runFinished, TournamentGameOver& tournamentGameOver)
      : _gameData(gameData),
        _gameEngineBridge(gameEngineBridge),
        _scenes(scenes),
        _runAnalytics(runAnalytics),
        _analytics(analytics),
        _inbox(inbox),
        _shop(shop),
        _audioLink(audioLink),
        _runFinished(runFinished),
        _tournamentGameOver(tournamentGameOver) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  engine::ReviveRewardData RewardOf(GameOverInputResultType answer, const GameOverData& data) const;
  // Nothing, if the engine refuses.
  platform::Task<InputState> Revive(GameOverInputResultType answer, GameOverData data);

  GameDataController& _gameData;
  GameEngineBridge& _gameEngineBridge;
  ScenesController& _scenes;
  engine::IAnalyticsEventProvider& _runAnalytics;
  AnalyticsManager& _analytics;
  IKinoaMessagesController& _inbox;
  const ShopContext& _shop;
  AudioLinkManager& _audioLink;
  RunFinishedFlow& _runFinished;
  TournamentGameOver& _tournamentGameOver;
};

}  // namespace client
