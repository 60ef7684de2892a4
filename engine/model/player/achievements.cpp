/*
 * Keeps one progress record for each achievement id and creates it when it is first asked for.
 * Populate does this for a whole list, GetAchievementProgressData hands out a record that can be
 * changed in place, and GetNonCompleteAchievements returns copies of the records below a level
 * limit.
 */
#include "engine/model/player/achievements.h"

#include "platform/core/description.h"

namespace engine {

void AchievementsPlayerData::Populate(std::span<const platform::Guid> achievementIds) {
  // The returned reference is ignored, since the lookup itself adds what is missing. An id listed
  // twice is added once.
  for (const platform::Guid& id : achievementIds) GetAchievementProgressData(id);
}

AchievementProgressPlayerData& AchievementsPlayerData::GetAchievementProgressData(const platform::Guid& achievementId) {
  // TryAdd leaves an existing record alone, so earlier progress survives. A new record starts with
  // zeros and repeats its key as Id.
  _achievementProgressData.TryAdd(achievementId, {.Id = achievementId});
  return _achievementProgressData.At(achievementId);
}

std::vector<AchievementProgressPlayerData> AchievementsPlayerData::GetNonCompleteAchievements(
    std::int32_t maxAchievementLevel) const {
  std::vector<AchievementProgressPlayerData> achievements;
  for (const auto& [id, achievement] : _achievementProgressData) {
    // With a limit of 5, an achievement at level 4 is returned and one at level 5 is not.
    if (achievement.CurrentLevel < maxAchievementLevel) achievements.push_back(achievement);
  }
  return achievements;
}

void AchievementProgressPlayerData::Describe(platform::Description<AchievementProgressPlayerData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.AchievementProgressPlayerData", "Varnhold.Core.Data")
      .Member<&AchievementProgressPlayerData::Id>("Id")
      .Member<&AchievementProgressPlayerData::UnclaimedLevel>("UnclaimedLevel")
      .Member<&AchievementProgressPlayerData::CurrentLevel>("CurrentLevel")
      .Member<&AchievementProgressPlayerData::CurrentProgress>("CurrentProgress");
}

void AchievementsPlayerData::Describe(platform::Description<AchievementsPlayerData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.AchievementsPlayerData", "Varnhold.Core.Data")
      .Member<&AchievementsPlayerData::_achievementProgressData>("_achievementProgressData");
}

}  // namespace engine
