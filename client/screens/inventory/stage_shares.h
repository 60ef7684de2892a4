// What symbols and relics have paid of a stage's coins: the present stage's, or the last one's until the next has had a
// spin. Who has helped others to pay more than that is shown with their coins.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "client/ui/tiles/tile_model.h"
#include "engine/model/entity/instance_id.h"
#include "platform/core/ordered_map.h"

namespace client {

class GameDataController;

class StageShares {
 public:
  // Help is left out where a charm is to be given: that raises only what its bearer pays.
  explicit StageShares(const GameDataController& run, bool areForACharm = false);

  // Not before a run's first spin.
  bool AreKnown() const { return _paid.Count() > 0; }
  // On the tile that stands for them, in place of their worth.
  void Tell(EntityUIOptionModel& tile, std::span<const engine::InstanceId> items);
  // What the tiles' numbers are, where some symbols are to choose from.
  std::string Legend() const;
  // And where all are: there they add up to the stage's coins, with what isn't on a tile.
  std::string Sum() const;

 private:
  platform::OrderedMap<std::int32_t, std::int64_t> _paid;
  platform::OrderedMap<std::int32_t, std::int64_t> _helped;
  std::int64_t _all = 0;
  std::int64_t _untold = 0;
  bool _isStageOver = false;  // and the next has begun
  bool _showsHelp = false;
};

}  // namespace client
