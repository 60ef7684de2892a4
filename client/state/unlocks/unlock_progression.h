// Finds what each player level and each world of a hero unlocks. The engine doesn't provide this, so it is read from
// the conditions of items and features in the content. Levels and worlds are counted from 0.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/contracts/rewards.h"
#include "platform/core/enumeration.h"
#include "platform/core/ordered_map.h"

namespace engine {
enum class HeroType : std::int32_t;
}  // namespace engine

namespace client {

class EquipmentAsset;
class HeroAsset;
class LoginContext;
class SymbolAsset;
class VarnholdResourceProvider;

enum class UnlockFeaturesType : std::int32_t {
  SeasonPass,
  DailyQuest,
  DailyReward,
  Shop,
  Achievements,
  RetentionMilestones,
  ConsecutiveLogins,
  Tournament,
  RelicTab,
};
constexpr auto ValuesOf(UnlockFeaturesType) {
  using enum UnlockFeaturesType;
  return platform::Enumeration<SeasonPass, DailyQuest, DailyReward, Shop, Achievements, RetentionMilestones,
                               ConsecutiveLogins, Tournament, RelicTab>;
}

struct HeroWorldUnlockModel {
  std::vector<platform::Ptr<const SymbolAsset>> SymbolsUnlocked;
  std::vector<platform::Ptr<const EquipmentAsset>> RelicsUnlocked;
};

struct PlayerLevelRewardsAndUnlocksModel : HeroWorldUnlockModel {
  platform::OrderedSet<UnlockFeaturesType> UnlockedFeatures;
  engine::ConcreteRewards Rewards;
  platform::Ptr<const HeroAsset> HasNewHeroUnlocked;

  // One model for the hero, one for each feature, and one for all symbols and relics together. None of them contains
  // rewards.
  std::vector<PlayerLevelRewardsAndUnlocksModel> SplitToSingleUnlocks() const;
};

class UnlockProgressionRepository {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const LoginContext& Login;
  };
  explicit UnlockProgressionRepository(const Needs& needs) : _needs(needs) {}

  // The number of the highest level that the milestones of all heroes' worlds lead to.
  std::int32_t MaxLevel() const;
  // Empty for levels that can't be reached, and before the login.
  PlayerLevelRewardsAndUnlocksModel GetModel(std::int32_t levelIndex) const;
  // Combines the symbols and relics of all levels in between, and the last hero that they unlock.
  PlayerLevelRewardsAndUnlocksModel GetLevelJumpModel(std::int32_t previousLevelIndex,
                                                      std::int32_t currentLevelIndex) const;
  // What completing that world unlocks.
  HeroWorldUnlockModel GetWorldUnlockModel(engine::HeroType heroType, std::int32_t worldIndex) const;

 private:
  platform::OrderedSet<UnlockFeaturesType> FeaturesOf(std::int32_t levelIndex) const;
  platform::Ptr<const HeroAsset> HeroOf(std::int32_t levelIndex) const;

  const Needs _needs;
};

}  // namespace client
