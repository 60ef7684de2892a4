#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace engine {

struct AchievementProgressPlayerData {
  platform::Guid Id;
  std::int32_t UnclaimedLevel = 0;   // the next level whose reward the player can claim
  std::int32_t CurrentLevel = 0;     // the number of levels reached
  std::int64_t CurrentProgress = 0;  // progress towards the next level

  static void Describe(platform::Description<AchievementProgressPlayerData>& type);
};

class AchievementsPlayerData {
 public:
  // Starts every achievement that the player has not started yet. Achievements that are missing in content stay.
  void Populate(std::span<const platform::Guid> achievementIds);

  // Starts the achievement if the player has not started it yet.
  AchievementProgressPlayerData& GetAchievementProgressData(const platform::Guid& achievementId);

  std::vector<AchievementProgressPlayerData> GetNonCompleteAchievements(std::int32_t maxAchievementLevel) const;
  const platform::OrderedMap<platform::Guid, AchievementProgressPlayerData>& GetAllAchievements() const {
    return _achievementProgressData;
  }

  static void Describe(platform::Description<AchievementsPlayerData>& type);

 private:
  platform::OrderedMap<platform::Guid, AchievementProgressPlayerData> _achievementProgressData;
};

}  // namespace engine
