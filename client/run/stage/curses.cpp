#include "client/run/stage/curses.h"

#include "client/infra/content/assets/world_assets.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"

namespace client {

platform::OrderedMap<platform::Guid, std::int32_t> GetCurses(const WorldAsset& world, std::int64_t stageIndex) {
  platform::OrderedMap<platform::Guid, std::int32_t> curses;
  const auto stage = world.Data().StageAt(stageIndex);
  if (!stage || !stage->ChallengeData) return curses;
  for (const platform::Guid& id : stage->ChallengeData->TemporalSymbols) {
    const auto counted = curses.Find(id);
    curses.Set(id, counted ? *counted + 1 : 1);
  }
  return curses;
}

}  // namespace client
