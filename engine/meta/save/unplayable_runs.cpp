/*
 * Tests the world first and the input queue second, so a run that fails both tests is reported
 * with its missing world.
 */
#include "engine/meta/save/unplayable_runs.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/model/run/game.h"

namespace engine {

std::optional<std::string> FindWhyUnplayable(const Game& run, const GameMetadataController& content) {
  if (!content.GetWorld(run.WorldId)) return "there is no world " + run.WorldId.ToString();
  if (run.InputQueue.Count() == 0) return "it waits for nothing";
  return std::nullopt;
}

}  // namespace engine
