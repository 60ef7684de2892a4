// An asset with a board, the items to start with and the seeds of spins, for a game that is to go the same way each
// time. What one leaves open, another may answer for it. No game is started with one as yet.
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
  using Prefabs = std::vector<std::string>;  // templates

  std::vector<std::int32_t> SpinSeeds;

  engine::SimpleVector2Int Size(Fallback fallback = nullptr) const;
  Prefabs StartingItemPrefabs(Fallback fallback = nullptr) const;
  Prefabs StartingSpecialItems(Fallback fallback = nullptr) const;
  // Each in turn, and the first again after the last.
  std::optional<std::int32_t> SpinSeed();

  static void Describe(platform::Description<GameConfiguration>& type);

 private:
  std::optional<engine::SimpleVector2Int> _size;
  Prefabs _startingItemPrefabs;
  Prefabs _startingSpecialItems;
  std::size_t _spinSeedsIndex = 0;
};

}  // namespace client
