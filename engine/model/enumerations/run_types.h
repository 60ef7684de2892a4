#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace engine {

// The playable heroes.
enum class HeroType : std::int32_t {
  StartingHero,
  Knight,
  CrimeWorld,
};
constexpr auto ValuesOf(HeroType) {
  using enum HeroType;
  return platform::Enumeration<StartingHero, Knight, CrimeWorld>;
}

// The mode of a world. A hero has one stored run in each.
enum class GameModeType : std::int32_t {
  Standard,
  Tournament,
};
constexpr auto ValuesOf(GameModeType) {
  using enum GameModeType;
  return platform::Enumeration<Standard, Tournament>;
}

// Features that can be switched off in a run.
enum class FeatureType : std::int32_t {
  Reroll,
  Remove,
  FilterLockedEntities,
  ItemPickers,
  Luck,
  InGameShop,
  EntityBoosters,
};
constexpr auto ValuesOf(FeatureType) {
  using enum FeatureType;
  return platform::Enumeration<Reroll, Remove, FilterLockedEntities, ItemPickers, Luck, InGameShop, EntityBoosters>;
}

// The numbers of a run that modifiers can change.
enum class NumericParameterType : std::int32_t {
  StageSpinAmount,
  StageCurrencyCost,
  MaxSpinAmount,
  InGameCurrencyFromStageCompletionMultiplier,
  CurrentStageAbsoluteSpinAmount,
};
constexpr auto ValuesOf(NumericParameterType) {
  using enum NumericParameterType;
  return platform::Enumeration<StageSpinAmount, StageCurrencyCost, MaxSpinAmount,
                               InGameCurrencyFromStageCompletionMultiplier, CurrentStageAbsoluteSpinAmount>;
}

// The cause of an effect, a modifier or a pick.
enum class SourceType : std::int32_t {
  Unknown,
  Evolve,
  ConsecutiveLogins,
  Tournament,
  Entity,
  StageEndEvent,
  FallbackToRelicPicker,
  StageStartEvent,
};
constexpr auto ValuesOf(SourceType) {
  using enum SourceType;
  return platform::Enumeration<Unknown, Evolve, ConsecutiveLogins, Tournament, Entity, StageEndEvent,
                               FallbackToRelicPicker, StageStartEvent>;
}

// What happens to a symbol that the player gives away in an event.
enum class ReplacementStrategyType : std::int32_t {
  RemoveOnly,
  RandomSymbol,
  RandomWithBumpedRarity,
  UpgradeSymbol,
};
constexpr auto ValuesOf(ReplacementStrategyType) {
  using enum ReplacementStrategyType;
  return platform::Enumeration<RemoveOnly, RandomSymbol, RandomWithBumpedRarity, UpgradeSymbol>;
}

// The tokens of a run. 0 means none.
enum class TokenType : std::int32_t {
  RemoveToken = 1,
  RerollToken = 2,
};
constexpr auto ValuesOf(TokenType) {
  using enum TokenType;
  return platform::Enumeration<RemoveToken, RerollToken>;
}

}  // namespace engine
