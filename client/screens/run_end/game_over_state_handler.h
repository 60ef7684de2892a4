// Decides with the player whether a run that is out of spins goes on. If it doesn't, or the engine refuses, the run is
// closed and the next begins. Closing the game over the question decides nothing, and a revive that has been paid for
// comes without a question.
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
class OrderBook;
class RunFinishedFlow;
class TournamentGameOver;
class ScenesController;

class GameOverStateHandler final : public GameStateHandler<engine::GameOverInputState> {
 public:
  GameOverStateHandler(GameDataController& gameData, GameEngineBridge& gameEngineBridge, ScenesController& scenes,
                       engine::IAnalyticsEventProvider& runAnalytics, AnalyticsManager& analytics,
                       IKinoaMessagesController& inbox, OrderBook& orders, AudioLinkManager& audioLink,
                       RunFinishedFlow& runFinished, TournamentGameOver& tournamentGameOver)
      : _gameData(gameData),
        _gameEngineBridge(gameEngineBridge),
        _scenes(scenes),
        _runAnalytics(runAnalytics),
        _analytics(analytics),
        _inbox(inbox),
        _orders(orders),
        _audioLink(audioLink),
        _runFinished(runFinished),
        _tournamentGameOver(tournamentGameOver) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  // These two give nothing if the engine refuses.
  platform::Task<InputState> Revive(GameOverInputResultType answer, GameOverData data);
  platform::Task<InputState> ReviveByVoucher(IKinoaMessagesController::Message offer);
  platform::Task<InputState> ShowRevival(platform::Ref<const engine::ReviveResponse> response,
                                         engine::ReviveRewardData reward);

  GameDataController& _gameData;
  GameEngineBridge& _gameEngineBridge;
  ScenesController& _scenes;
  engine::IAnalyticsEventProvider& _runAnalytics;
  AnalyticsManager& _analytics;
  IKinoaMessagesController& _inbox;
  OrderBook& _orders;
  AudioLinkManager& _audioLink;
  RunFinishedFlow& _runFinished;
  TournamentGameOver& _tournamentGameOver;
};

}  // namespace client
