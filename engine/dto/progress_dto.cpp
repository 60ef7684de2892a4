/*
 * Describes how far the player and each hero have come, by joining stored progress with the
 * worlds, milestones and rewards in content. GameProgressDTO::Create visits every HeroType and
 * leaves the details of each to PlayerHeroDataDTO::Create. Retention milestones take a separate
 * path, as they depend on login days and not on heroes.
 */
#include "engine/dto/progress_dto.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/player/daily.h"

namespace engine {

PlayerHeroDataDTO PlayerHeroDataDTO::Create(const PlayerHeroData& source,
                                            const platform::OrderedSet<platform::Guid>& claimedMileStones,
                                            const GameMetadataController& metadataController,
                                            const IGameContext& context) {
  const HeroMetadata& hero = *metadataController.GetHeroByType(source.HeroType);
  // LastUnlockedWorldIndex is a position among this hero's own worlds, not a world id, so it has
  // to go through the hero first.
  const WorldMetadata& world =
      *metadataController.GetWorldById(hero.GetBoundedWorldIdByIndex(source.LastUnlockedWorldIndex));

  platform::OrderedMap<std::int32_t, StageMilestoneDTO> milestones;
  for (const auto& [stageNumber, milestone] : world.StageCompletedNumberToMilestoneReward) {
    StageMilestoneDTO& dto = milestones[stageNumber];
    // The stage itself counts: with LastUnlockedStage 10, the milestone at 10 is claimable and the
    // one at 15 is not. If no stage is unlocked, the empty optional compares as less than any
    // number, so nothing is claimable.
    dto.IsClaimable = source.LastUnlockedStage >= stageNumber && !claimedMileStones.Contains(milestone->Id);
    // A milestone without rewards keeps its entry, with MilestoneRewards absent.
    if (milestone->Rewards) dto.MilestoneRewards = milestone->Rewards->CreateConcreteRewards(context);
  }
  return {.HeroType = source.HeroType,
          .LastUnlockedStage = source.LastUnlockedStage,
          .LastUnlockedWorldIndex = source.LastUnlockedWorldIndex,
          .LastAchievedSpinNumber = source.LastAchievedSpinNumber,
          .PlayerLevelToUnlock = hero.PlayerLevelToUnlock,
          .StageCompletedNumberToMilestoneDto = std::move(milestones)};
}

GameProgressDTO GameProgressDTO::Create(GameProgress& gameProgress,
                                        const GameMetadataController& gameMetadataController,
                                        const IGameContext& context) {
  // The values are matched by position: PlayerXpDTO takes the XP before the level, while
  // PremiumShopXpDTO takes the level first.
  GameProgressDTO dto{gameProgress.StatisticsTracker, {gameProgress.XpData.Xp, gameProgress.XpData.Level}, {}};
  for (const auto& [hero, name] : platform::NamedValues<HeroType>()) {
    // Reading can change the progress here, because a hero without data gets it now; that is why
    // gameProgress is not const. Each HeroType needs an entry in content, or the whole answer
    // fails with the exception of PlayerHeroDataDTO::Create.
    dto.HeroesData.Set(hero,
                       PlayerHeroDataDTO::Create(gameProgress.HeroCatalog.GetOrCreateHeroDataByType(hero),
                                                 gameProgress.ClaimedStageMilestones, gameMetadataController, context));
  }
  return dto;
}

std::optional<PlayerRetentionMilestonesDTO> PlayerRetentionMilestonesDTO::Create(
    const std::optional<PlayerRetentionMilestonesData>& data, const GameConfigMetadata& gameConfig,
    const IGameContext& context) {
  if (!data) return std::nullopt;
  PlayerRetentionMilestonesDTO dto{{}, data->ActivatedAtUtc};
  for (const auto& [id, milestone] : gameConfig.RetentionMilestonesConfig->Milestones) {
    // Claimed milestones stay in the list and are only marked, so the client can show the full
    // row.
    dto.Milestones.push_back({id, data->ClaimedRewards.Contains(id), milestone.Reward->CreateConcreteRewards(context),
                              milestone.RequiredLoginDays});
  }
  return dto;
}

}  // namespace engine
