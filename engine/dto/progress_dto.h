// The progress of the player and of each hero, as part of answers.
#pragma once

#include <optional>
#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/model/player/progress.h"

namespace engine {

class GameConfigMetadata;
class GameMetadataController;
class IGameContext;
struct PlayerRetentionMilestonesData;

struct PlayerXpDTO {
  std::int64_t Xp = 0;  // progress within the level
  std::int32_t LevelIndex = 0;
};

struct StageMilestoneDTO {
  bool IsClaimable = false;
  std::optional<ConcreteRewards> MilestoneRewards;
};

struct PlayerHeroDataDTO {
  engine::HeroType HeroType{};
  std::optional<std::int32_t> LastUnlockedStage;
  std::int32_t LastUnlockedWorldIndex = 0;
  std::int32_t LastAchievedSpinNumber = 0;
  std::int32_t PlayerLevelToUnlock = 0;
  // For the last world that the hero has unlocked.
  platform::OrderedMap<std::int32_t, StageMilestoneDTO> StageCompletedNumberToMilestoneDto;

  // Throws for a hero that is missing in content.
  static PlayerHeroDataDTO Create(const PlayerHeroData& source,
                                  const platform::OrderedSet<platform::Guid>& claimedMileStones,
                                  const GameMetadataController& metadataController, const IGameContext& context);
};

struct GameProgressDTO {
  // A copy, because an answer may exist longer than the player that it describes.
  engine::StatisticsTracker StatisticsTracker;
  PlayerXpDTO PlayerXpData;
  platform::OrderedMap<HeroType, PlayerHeroDataDTO> HeroesData;

  static GameProgressDTO Create(GameProgress& gameProgress, const GameMetadataController& gameMetadataController,
                                const IGameContext& context);
};

struct RetentionMilestoneDTO {
  platform::Guid Id;
  bool Claimed = false;
  ConcreteRewards Rewards;
  std::int32_t RequiredLoginDays = 0;
};

struct PlayerRetentionMilestonesDTO {
  std::vector<RetentionMilestoneDTO> Milestones;  // all in content, in its order
  platform::DateTime ActivatedAtUtc;

  // Returns nothing if the player has not unlocked the milestones.
  static std::optional<PlayerRetentionMilestonesDTO> Create(const std::optional<PlayerRetentionMilestonesData>& data,
                                                            const GameConfigMetadata& gameConfig,
                                                            const IGameContext& context);
};

}  // namespace engine
