// Takes the player from the tournament's centre into a run of it. A service of the run, since the centre goes on the
// way.
#pragma once

#include "client/ui/scenes/scene_consts.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/async/lifetime.h"
#include "platform/async/task.h"

namespace engine {
struct GameRunOverviewDTO;
}

namespace client {

class GameDataController;
class IGameController;
class IMetaEngineBridge;
class PlayerDataController;
class PlayerProfileContext;
class ScenesController;

// With whichever hero. It lasts until the engine's next answer.
platform::Ptr<const engine::GameRunOverviewDTO> FindTournamentRun(const PlayerDataController& playerData);

class TournamentEntry final : public platform::Scoped {
 public:
  TournamentEntry(ScenesController& scenes, IGameController& gameController, IMetaEngineBridge& metaEngineBridge,
                  const GameDataController& gameData, const PlayerProfileContext& playerProfileContext)
      : _scenes(scenes),
        _gameController(gameController),
        _metaEngineBridge(metaEngineBridge),
        _gameData(gameData),
        _playerProfileContext(playerProfileContext) {}

  // A player without a profile is asked for one first. A request during another is dropped.
  // Into that hero's run, which is begun if there is none.
  platform::Task<> Play(SceneConsts centre, engine::HeroType hero) { return Enter(centre, hero, /*isRestart=*/false); }
  // Gives up that hero's run, for a new one with a hero of the player's choice.
  platform::Task<> Restart(SceneConsts centre, engine::HeroType hero) {
    return Enter(centre, hero, /*isRestart=*/true);
  }

 private:
  platform::Task<> Enter(SceneConsts centre, engine::HeroType hero, bool isRestart);
  platform::Task<> EndRunInTheBackground(engine::HeroType hero);

  ScenesController& _scenes;
  IGameController& _gameController;
  IMetaEngineBridge& _metaEngineBridge;
  const GameDataController& _gameData;
  const PlayerProfileContext& _playerProfileContext;
  bool _isBusy = false;
};

}  // namespace client
