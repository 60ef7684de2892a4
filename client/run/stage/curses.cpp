/*
 * Counts a stage's temporal symbols by kind, so a list of A, B, A gives 2 for A and 1 for B. A
 * missing stage or one without challenge data gives an empty map.
 */
#include "client/run/stage/curses.h"

#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"

namespace client {

platform::OrderedMap<platform::Guid, std::int32_t> GetCurses(const engine::WorldMetadata& world,
                                                             std::int64_t stageIndex) {
  platform::OrderedMap<platform::Guid, std::int32_t> curses;
  const auto stage = world.StageAt(stageIndex);
  if (!stage || !stage->ChallengeData) return curses;
  for (const platform::Guid& id : stage->ChallengeData->TemporalSymbols) ++curses[id];
  return curses;
}

}  // namespace client
