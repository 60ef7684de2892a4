// The player's progress with each hero.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/model/enumerations/player_types.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

class PlayerHeroData {
 public:
  PlayerHeroData() = default;
  explicit PlayerHeroData(engine::HeroType heroType) : HeroType(heroType) {}

  engine::HeroType HeroType{};
  std::int32_t LastUnlockedWorldIndex = 0;
  std::optional<std::int32_t> LastUnlockedStage;
  std::int32_t LastAchievedSpinNumber = 0;

  // The number starts at 1.
  std::int32_t LastUnlockedWorldNumber() const { return LastUnlockedWorldIndex + 1; }

  // Reading the value for a mode adds the mode to the save, with 0.
  platform::TimeSpan GetTimePlayed(GameModeType mode);
  void AddTimePlayed(GameModeType mode, platform::TimeSpan time);
  std::int32_t GetAmountOfRuns(GameModeType mode);
  void IncrementAmountOfRuns(GameModeType mode);

  static void Describe(platform::Description<PlayerHeroData>& type);

 private:
  platform::OrderedMap<GameModeType, platform::TimeSpan> _timePlayedPerGameMode;
  platform::OrderedMap<GameModeType, std::int32_t> _amountOfRunsPerGameMode;
};

class PlayerHeroCatalog {
 public:
  // Contains all heroes from the start.
  PlayerHeroCatalog();

  PlayerHeroData& GetOrCreateHeroDataByType(HeroType type);
  // For read access. A hero without data gets an empty record.
  const PlayerHeroData& GetHeroDataByType(HeroType type) const;

  static void Describe(platform::Description<PlayerHeroCatalog>& type);

 private:
  platform::OrderedMap<HeroType, PlayerHeroData> _heroesData;
};

}  // namespace engine
