// Chooses the relic for an option of a chest.
#pragma once

#include <cstdint>

#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class Player;
enum class HeroType : std::int32_t;
enum class RarityType : std::int32_t;

class IRelicService {
 public:
  virtual ~IRelicService() = default;

  // Returns a relic from the pool, either a generic one or one of the available heroes. Returns the empty id if none is
  // suitable. The caller must give it to the player.
  virtual platform::Guid TryPickRelic(const Player& player, const platform::OrderedSet<platform::Guid>& relicPool,
                                      RarityType rarity, bool isNewItem,
                                      const platform::OrderedSet<HeroType>& availableHeroTypes,
                                      bool isGenericRelic) = 0;
};

}  // namespace engine
