// The player's levels, starting at 0: the experience that they need, and their rewards.
#pragma once

#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/model/enumerations/player_types.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

class GameConfigMetadata;
class SeasonPassConfig;

class PlayerLevelsMetadata final : public platform::Object, public IGameIntegrityTestable {
 public:
  // Entry i is for the step from level i to the next. Further levels use the last entry.
  std::vector<platform::Ref<const IPlayerReward>> Rewards;
  std::vector<std::int32_t> XpPerLevel;

  // The experience for the step from this level to the next. Throws for a negative level, and if there is no table.
  std::int64_t GetXpRequirementForLevel(std::int32_t playerLevel) const;
  // The total experience from level 0 to this level.
  std::int64_t GetAccumulativeXpRequirementForLevel(std::int32_t playerLevel) const;
  // `xpAmount` is the total experience since level 0.
  std::int32_t GetLevelForXpAmount(std::int64_t xpAmount) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PlayerLevelsMetadata>& type);
};

// The features that are unlocked exactly at this level. Features with another kind of locker are never included.
platform::OrderedSet<ClientOnlyMetaFeatureType> GetUnlockedFeaturesAtPlayerIndex(
    const GameConfigMetadata& gameConfig, const SeasonPassConfig& seasonPassConfig, std::int32_t levelIndex);

}  // namespace engine
