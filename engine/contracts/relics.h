// How a chest finds the relic that one of its options stands for.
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

  // A relic of the pool, generic or of one of the available heroes; the empty id where none fits. Giving it to the
  // player is left to the caller.
  virtual platform::Guid TryPickRelic(const Player& player, const platform::OrderedSet<platform::Guid>& relicPool,
                                      RarityType rarity, bool isNewItem,
                                      const platform::OrderedSet<HeroType>& availableHeroTypes,
                                      bool isGenericRelic) = 0;
};

}  // namespace engine
