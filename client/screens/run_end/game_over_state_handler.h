// Handles a run without spins. Lets the player decide whether to continue it. If the player declines or the engine
// refuses, the run ends and the next one begins. If the game is closed before the player has decided, the run stays
// open. If a revive has been paid for already, the player isn't asked.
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
  // Both return nothing if the engine refuses.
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
