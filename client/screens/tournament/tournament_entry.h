// Takes the player into a run of the tournament, from its centre or from within. A service of the run, since the centre
// goes on the way.
#pragma once

#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace engine {
struct GameRunOverviewDTO;
}

namespace client {

class GameDataController;
class IGameController;
class IMetaEngineBridge;
class IToastProvider;
class PlayerDataController;
class PlayerProfileContext;
class ScenesController;
class TournamentContext;

// With whichever hero. It lasts until the engine's next answer.
platform::Ptr<const engine::GameRunOverviewDTO> FindTournamentRun(const PlayerDataController& playerData);

class TournamentEntry final : public platform::Scoped {
 public:
  TournamentEntry(ScenesController& scenes, IGameController& gameController, IMetaEngineBridge& metaEngineBridge,
                  const GameDataController& gameData, const PlayerDataController& playerData,
                  const PlayerProfileContext& playerProfileContext, TournamentContext& tournamentContext,
                  IToastProvider& toastProvider)
      : _scenes(scenes),
        _gameController(gameController),
        _metaEngineBridge(metaEngineBridge),
        _gameData(gameData),
        _playerData(playerData),
        _playerProfileContext(playerProfileContext),
        _tournamentContext(tournamentContext),
        _toastProvider(toastProvider) {}

  // A player without a profile is asked for one first. A request during another is dropped.
  // Into that hero's run, which is begun if there is none.
  platform::Task<> Play(engine::HeroType hero);
  // Gives up the player's run, on the screen or not, for a new one with a hero of their choice. Nothing ends before
  // they have confirmed it and the server has answered.
  platform::Task<> Restart();
  // Back to the run below it.
  platform::Task<> CloseCentre();

 private:
  std::optional<platform::Hold> TakeTurn();
  platform::Task<bool> AskForProfile();
  platform::Task<bool> TryRejoin(engine::HeroType hero);

  ScenesController& _scenes;
  IGameController& _gameController;
  IMetaEngineBridge& _metaEngineBridge;
  const GameDataController& _gameData;
  const PlayerDataController& _playerData;
  const PlayerProfileContext& _playerProfileContext;
  TournamentContext& _tournamentContext;
  IToastProvider& _toastProvider;
  bool _isBusy = false;
};

}  // namespace client
