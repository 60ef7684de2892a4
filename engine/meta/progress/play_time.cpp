/*
 * Each command adds the time since _creditedUntil to the active run's hero and mode, then moves
 * that mark.
 */
#include "engine/meta/progress/play_time.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

void PlayTImeTrackerService::OnSignalReceived(const CommandReceivedSignal& signal) {
  const platform::Ref<Game> game = _store.GetCurrentlyActiveGame();
  // The mark stays. If it is at 10 s, a command at 40 s without a run adds nothing, and one at 50
  // s with a run adds 40 s.
  if (!game) return;

  // Read once for both uses, because a second reading would lose the time between them.
  const platform::TimeSpan now = _clock.Elapsed();
  PlayerHeroData& hero = signal.Context.Player()->Progress.HeroCatalog.GetOrCreateHeroDataByType(game->InGameHeroType);
  hero.AddTimePlayed(_content.GetWorldById(game->WorldId)->GameModeType(), now - _creditedUntil);
  _creditedUntil = now;
}

}  // namespace engine
