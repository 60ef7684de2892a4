// Fixes the board, the first items and the seeds of the spins, so that a game is always the same. Values that are
// missing come from the fallback. So far no game is started with a configuration.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/model/primitives/vector2.h"
#include "platform/core/ref.h"

namespace client {

struct GameConfiguration final : platform::Object {
  using Fallback = platform::Ptr<const GameConfiguration>;
  using Prefabs = std::vector<std::string>;  // names of templates

  std::vector<std::int32_t> SpinSeeds;

  engine::SimpleVector2Int Size(Fallback fallback = nullptr) const;
  Prefabs StartingItemPrefabs(Fallback fallback = nullptr) const;
  Prefabs StartingSpecialItems(Fallback fallback = nullptr) const;
  // Returns the next seed of the list. After the last one it starts again with the first.
  std::optional<std::int32_t> SpinSeed();

  static void Describe(platform::Description<GameConfiguration>& type);

 private:
  std::optional<engine::SimpleVector2Int> _size;
  Prefabs _startingItemPrefabs;
  Prefabs _startingSpecialItems;
  std::size_t _spinSeedsIndex = 0;
};

}  // namespace client
