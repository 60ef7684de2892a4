#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace engine {

// Features outside of runs that are unlocked with the player's level.
enum class ClientOnlyMetaFeatureType : std::int32_t {
  SeasonPass,
  DailyQuest,
  DailyReward,
  Library,
  Shop,
  PermaItems,
  HeroCenter,
  Evolve,
  Achievements,
  RetentionMilestones,
};
constexpr auto ValuesOf(ClientOnlyMetaFeatureType) {
  using enum ClientOnlyMetaFeatureType;
  return platform::Enumeration<SeasonPass, DailyQuest, DailyReward, Library, Shop, PermaItems, HeroCenter, Evolve,
                               Achievements, RetentionMilestones>;
}

// The identity with which the player last logged in.
enum class ExternalIdType : std::int32_t {
  Anonymous,
  Platform,
  Facebook,
};
constexpr auto ValuesOf(ExternalIdType) {
  using enum ExternalIdType;
  return platform::Enumeration<Anonymous, Platform, Facebook>;
}

}  // namespace engine
