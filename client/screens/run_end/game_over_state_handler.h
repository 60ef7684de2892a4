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
  struct Needs {
    GameDataController& GameData;
    GameEngineBridge& Bridge;
    ScenesController& Scenes;
    engine::IAnalyticsEventProvider& RunAnalytics;
    AnalyticsManager& Analytics;
    IKinoaMessagesController& Messages;
    OrderBook& Orders;
    AudioLinkManager& Audio;
    RunFinishedFlow& RunFinished;
    TournamentGameOver& GameOver;
  };
  explicit GameOverStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  // Both return nothing if the engine refuses.
  platform::Task<InputState> Revive(GameOverInputResultType answer, GameOverData data);
  platform::Task<InputState> ReviveByVoucher();
  platform::Task<InputState> ShowRevival(platform::Ref<const engine::ReviveResponse> response,
                                         engine::ReviveRewardData reward);

  const Needs _needs;
};

}  // namespace client
