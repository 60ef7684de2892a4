// What each level of the player, and each world of a hero, opens. The engine doesn't say; it is read from the locks
// that content puts on items and features. Levels and worlds are counted from 0.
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

  // The hero, each feature, and then all items together. None has rewards.
  std::vector<PlayerLevelRewardsAndUnlocksModel> SplitToSingleUnlocks() const;
};

class UnlockProgressionRepository {
 public:
  UnlockProgressionRepository(const VarnholdResourceProvider& resourceProvider, const LoginContext& loginContext)
      : _resourceProvider(resourceProvider), _loginContext(loginContext) {}

  // The level to which the milestones of all heroes' worlds lead.
  std::int32_t MaxLevel() const;
  // Empty from that level on, and before the login.
  PlayerLevelRewardsAndUnlocksModel GetModel(std::int32_t levelIndex) const;
  // The items of all levels that were gained, and the last hero among them.
  PlayerLevelRewardsAndUnlocksModel GetLevelJumpModel(std::int32_t previousLevelIndex,
                                                      std::int32_t currentLevelIndex) const;
  // For finishing that world.
  HeroWorldUnlockModel GetWorldUnlockModel(engine::HeroType heroType, std::int32_t worldIndex) const;

 private:
  platform::OrderedSet<UnlockFeaturesType> FeaturesOf(std::int32_t levelIndex) const;
  platform::Ptr<const HeroAsset> HeroOf(std::int32_t levelIndex) const;

  const VarnholdResourceProvider& _resourceProvider;
  const LoginContext& _loginContext;
};

}  // namespace client
