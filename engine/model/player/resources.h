// The player's currencies between runs. A balance never falls below zero, and an amount that would exceed the number's
// range stays at its end.
#pragma once

#include <cstdint>

#include "engine/model/enumerations/reward_types.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

class GameResources {
 public:
  // Looking at a currency records it: from then on the save names it, with 0.
  std::int64_t GetValueByType(MetaGameResourceType type);

  // False, and nothing changed, for a negative amount.
  bool TryToAdd(MetaGameResourceType type, std::int64_t amount);
  // False, and nothing changed, for a negative amount or one beyond the balance.
  bool TryToConsume(MetaGameResourceType type, std::int64_t amount);
  // All of them or none. Negative amounts are passed over.
  bool TryConsumeMultipleResources(const platform::OrderedMap<MetaGameResourceType, std::int64_t>& consumeFromEachType);

  static void Describe(platform::Description<GameResources>& type);

 private:
  void ChangeValue(MetaGameResourceType type, std::int64_t amount);

  platform::OrderedMap<MetaGameResourceType, std::int64_t> _resources;
};

}  // namespace engine
