/*
 * Keeps one balance for each currency. The public functions check the amount first, and then
 * ChangeValue alone alters the balance, within its limits of 0 and the largest number.
 */
#include "engine/model/player/resources.h"

#include <algorithm>

#include "engine/foundations/math_utils.h"
#include "platform/core/description.h"

namespace engine {

std::int64_t GameResources::GetValueByType(MetaGameResourceType type) { return _resources[type]; }

bool GameResources::TryToAdd(MetaGameResourceType type, std::int64_t amount) {
  if (amount < 0) return false;
  ChangeValue(type, amount);
  return true;
}

bool GameResources::TryToConsume(MetaGameResourceType type, std::int64_t amount) {
  if (amount < 0 || GetValueByType(type) < amount) return false;
  ChangeValue(type, -amount);
  return true;
}

bool GameResources::TryConsumeMultipleResources(
    const platform::OrderedMap<MetaGameResourceType, std::int64_t>& consumeFromEachType) {
  // All balances are checked before the first one changes, since nothing is paid back. A negative
  // amount passes this check, and TryToConsume then refuses it without effect.
  for (const auto& [type, amount] : consumeFromEachType) {
    if (GetValueByType(type) < amount) return false;
  }
  for (const auto& [type, amount] : consumeFromEachType) TryToConsume(type, amount);
  return true;
}

void GameResources::ChangeValue(MetaGameResourceType type, std::int64_t amount) {
  std::int64_t& balance = _resources[type];
  // The addition must not wrap around, or a huge gain would become negative and be raised to 0
  // here.
  balance = std::max<std::int64_t>(SafeLongAddition(balance, amount), 0);
}

void GameResources::Describe(platform::Description<GameResources>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.GameResources", "Varnhold.Core.Data")
      .Member<&GameResources::_resources>("_resources");
}

}  // namespace engine
