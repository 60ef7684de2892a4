// The currencies that the player keeps between runs. A balance is never negative. If an amount would exceed the largest
// number, the balance stays at that number.
#pragma once

#include <cstdint>

#include "engine/model/enumerations/reward_types.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

class GameResources {
 public:
  // Reading the value of a currency adds the currency to the save, with 0.
  std::int64_t GetValueByType(MetaGameResourceType type);

  // Returns false and changes nothing for a negative amount.
  bool TryToAdd(MetaGameResourceType type, std::int64_t amount);
  // Returns false and changes nothing if the amount is negative or higher than the balance.
  bool TryToConsume(MetaGameResourceType type, std::int64_t amount);
  // Takes either all amounts or none. Negative amounts are ignored.
  bool TryConsumeMultipleResources(const platform::OrderedMap<MetaGameResourceType, std::int64_t>& consumeFromEachType);

  static void Describe(platform::Description<GameResources>& type);

 private:
  void ChangeValue(MetaGameResourceType type, std::int64_t amount);

  platform::OrderedMap<MetaGameResourceType, std::int64_t> _resources;
};

}  // namespace engine
