/*
 * Supplies the fixed start of a game, preferring this object's own values to those of the
 * fallback. Only the position in the seed list changes between calls.
 */
#include "client/infra/spare/game_configuration.h"

#include "platform/core/description.h"
#include "platform/core/log.h"

namespace client {

engine::SimpleVector2Int GameConfiguration::Size(Fallback fallback) const {
  if (_size) return *_size;
  // The fallback is asked without a fallback of its own, so the search ends after one step. If it
  // has no size either, it logs that and returns 5 by 4.
  if (fallback && fallback.Get() != this) return fallback->Size();
  platform::Log::Error("No fallback for size");
  return {5, 4};
}

GameConfiguration::Prefabs GameConfiguration::StartingItemPrefabs(Fallback fallback) const {
  if (!_startingItemPrefabs.empty()) return _startingItemPrefabs;
  if (fallback && fallback.Get() != this) return fallback->_startingItemPrefabs;
  platform::Log::Error("No fallback for _startingItemPrefabs");
  return {};
}

// Having no special items is allowed, so nothing is logged.
GameConfiguration::Prefabs GameConfiguration::StartingSpecialItems(Fallback fallback) const {
  return _startingSpecialItems.empty() && fallback ? fallback->_startingSpecialItems : _startingSpecialItems;
}

std::optional<std::int32_t> GameConfiguration::SpinSeed() {
  if (SpinSeeds.empty()) return std::nullopt;
  const std::int32_t seed = SpinSeeds[_spinSeedsIndex];
  // With three seeds the index runs 0, 1, 2, 0. The check for an empty list also prevents a
  // division by zero here.
  _spinSeedsIndex = (_spinSeedsIndex + 1) % SpinSeeds.size();
  return seed;
}

void GameConfiguration::Describe(platform::Description<GameConfiguration>& type) {
  type.Member<&GameConfiguration::SpinSeeds>("SpinSeeds")
      .Member<&GameConfiguration::_size>("_size")
      .Member<&GameConfiguration::_startingItemPrefabs>("_startingItemPrefabs")
      .Member<&GameConfiguration::_startingSpecialItems>("_startingSpecialItems");
}

}  // namespace client
