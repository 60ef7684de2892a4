// The levels of the player, counted from 0: the experience that each takes, and what it brings.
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
  // Entry i is for the step from level i to the next. The last one goes on for ever.
  std::vector<platform::Ref<const IPlayerReward>> Rewards;
  std::vector<std::int32_t> XpPerLevel;

  // To leave that level. Throws for a negative one, and without a table.
  std::int64_t GetXpRequirementForLevel(std::int32_t playerLevel) const;
  // To reach it from level 0.
  std::int64_t GetAccumulativeXpRequirementForLevel(std::int32_t playerLevel) const;
  // Of all experience since level 0.
  std::int32_t GetLevelForXpAmount(std::int64_t xpAmount) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PlayerLevelsMetadata>& type);
};

// Those that open just at this level. A feature behind any other locker than one of the level is never among them.
platform::OrderedSet<ClientOnlyMetaFeatureType> GetUnlockedFeaturesAtPlayerIndex(
    const GameConfigMetadata& gameConfig, const SeasonPassConfig& seasonPassConfig, std::int32_t levelIndex);

}  // namespace engine
