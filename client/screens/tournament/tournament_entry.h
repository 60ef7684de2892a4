// Opens a run of the tournament, from the tournament's screen or from such a run. Belongs to the run's scope, because
// the tournament's screen closes meanwhile.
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

// Finds the run with any hero. The result is valid until the engine's next answer.
platform::Ptr<const engine::GameRunOverviewDTO> FindTournamentRun(const PlayerDataController& playerData);

class TournamentEntry final : public platform::Scoped {
 public:
  struct Needs {
    ScenesController& Scenes;
    IGameController& Runs;
    IMetaEngineBridge& MetaBridge;
    const GameDataController& GameData;
    const PlayerDataController& PlayerData;
    const PlayerProfileContext& Profile;
    TournamentContext& Tournament;
    IToastProvider& Toasts;
  };
  explicit TournamentEntry(const Needs& needs) : _needs(needs) {}

  // Opens the tournament's run with that hero, or starts one. If the player has no profile, creates one first. Ignored
  // while another call is under way.
  platform::Task<> Play(engine::HeroType hero);
  // Ends the tournament's run, whether it is on the screen or not, and starts a new one with a hero of the player's
  // choice. The old run ends only when the player has confirmed this and the server has answered.
  platform::Task<> Restart();
  // Closes the tournament's screen, so that the run below it is visible.
  platform::Task<> CloseCentre();

 private:
  std::optional<platform::Hold> TakeTurn();
  platform::Task<bool> AskForProfile();
  platform::Task<bool> TryRejoin(engine::HeroType hero);

  const Needs _needs;
  bool _isBusy = false;
};

}  // namespace client
