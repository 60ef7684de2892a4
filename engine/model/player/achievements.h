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
  std::int32_t UnclaimedLevel = 0;   // the next level whose reward can be claimed
  std::int32_t CurrentLevel = 0;     // levels reached
  std::int64_t CurrentProgress = 0;  // towards the next one

  static void Describe(platform::Description<AchievementProgressPlayerData>& type);
};

class AchievementsPlayerData {
 public:
  // Begins every achievement that isn't there yet. Those that content no longer has stay.
  void Populate(std::span<const platform::Guid> achievementIds);

  // Begun now, if it wasn't there.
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
