/*
 * Keeps one record for each hero and, within it, play time and run counts by game mode. The
 * catalog creates a record for every named hero type up front, and GetOrCreateHeroDataByType adds
 * others when they are first asked for. The index operator on the mode maps inserts a missing
 * mode, which is why even the getters are not const.
 */
#include "engine/model/player/heroes.h"

#include "platform/core/description.h"

namespace engine {

platform::TimeSpan PlayerHeroData::GetTimePlayed(GameModeType mode) { return _timePlayedPerGameMode[mode]; }

void PlayerHeroData::AddTimePlayed(GameModeType mode, platform::TimeSpan time) { _timePlayedPerGameMode[mode] += time; }

std::int32_t PlayerHeroData::GetAmountOfRuns(GameModeType mode) { return _amountOfRunsPerGameMode[mode]; }

void PlayerHeroData::IncrementAmountOfRuns(GameModeType mode) { ++_amountOfRunsPerGameMode[mode]; }

PlayerHeroCatalog::PlayerHeroCatalog() {
  for (const auto& hero : platform::NamedValues<HeroType>()) GetOrCreateHeroDataByType(hero.Value);
}

const PlayerHeroData& PlayerHeroCatalog::GetHeroDataByType(HeroType type) const {
  // One shared blank record serves all heroes that are not found, so its HeroType is the default
  // value and not the type asked for.
  static const PlayerHeroData none;
  const PlayerHeroData* const found = _heroesData.Find(type);
  return found ? *found : none;
}

PlayerHeroData& PlayerHeroCatalog::GetOrCreateHeroDataByType(HeroType type) {
  // TryAdd leaves an existing record as it is, so progress is not overwritten, and At finds an
  // entry in either case.
  _heroesData.TryAdd(type, PlayerHeroData(type));
  return _heroesData.At(type);
}

void PlayerHeroData::Describe(platform::Description<PlayerHeroData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerHeroData", "Varnhold.Core.Data")
      .Member<&PlayerHeroData::HeroType>("HeroType")
      .Member<&PlayerHeroData::LastUnlockedWorldIndex>("LastUnlockedWorldIndex")
      .Member<&PlayerHeroData::LastUnlockedStage>("LastUnlockedStage")
      .Member<&PlayerHeroData::LastAchievedSpinNumber>("LastAchievedSpinNumber")
      .Member<&PlayerHeroData::_timePlayedPerGameMode>("_timePlayedPerGameMode")
      .Member<&PlayerHeroData::_amountOfRunsPerGameMode>("_amountOfRunsPerGameMode");
}

void PlayerHeroCatalog::Describe(platform::Description<PlayerHeroCatalog>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerHeroCatalog", "Varnhold.Core.Data")
      .Member<&PlayerHeroCatalog::_heroesData>("_heroesData");
}

}  // namespace engine
