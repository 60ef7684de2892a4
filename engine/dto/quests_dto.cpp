/*
 * Turns the state of quests and achievements into records for the client. QuestsDTO::Create needs
 * both the player's quests and their configuration, and uses the two helpers for the slots and for
 * the reward track. The type of each QuestDTO tells the client the quest's state, so there is no
 * separate state field. Achievements are listed from content, with the player's progress looked up
 * for each.
 */
#include "engine/dto/quests_dto.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/quests_config.h"
#include "engine/contracts/context.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/achievements.h"

namespace engine {

using platform::As;
using platform::Make;
using platform::Ref;

namespace {

// Keeps the order of the slots but skips any state that is not one of the three below, so an index
// in the result need not be the slot's index.
std::vector<Ref<const QuestDTO>> CreateQuestDTOs(const QuestsPlayerData& quests, const QuestsConfig& config) {
  std::vector<Ref<const QuestDTO>> dtos;
  for (const Ref<BaseQuestState>& quest : quests.GetQuests()) {
    if (const auto active = As<const ActiveQuestState>(quest)) {
      dtos.push_back(Make<ActiveQuestDTO>(quest->Id, active->CurrentProgress, quest->Target));
    } else if (platform::Is<ClaimableQuestState>(quest)) {
      dtos.push_back(Make<ClaimableQuestDTO>(quest->Id, quest->Target));
    } else if (const auto claimed = As<const ClaimedQuestState>(quest)) {
      const platform::DateTimeOffset completed = claimed->CompletionTime;
      // The cooldown is added to the clock time and the offset is kept. For example, a quest
      // completed at 14:00 +02:00 with a cooldown of 6 hours gets 20:00 +02:00.
      const platform::DateTimeOffset cooldownEnd(completed.Clock() + config.QuestCooldown, completed.Offset());
      dtos.push_back(Make<ClaimedQuestDTO>(quest->Id, quest->Target, cooldownEnd));
    }
  }
  return dtos;
}

std::vector<RewardTrackEntryDTO> BakeRewardTrack(const IGameContext& context, const QuestsPlayerData& quests,
                                                 const QuestsConfig& config) {
  std::vector<RewardTrackEntryDTO> track;
  for (const auto& entry : config.QuestRewardTrack()) {
    track.push_back({entry->RequiredQuestCompletion(),
                     entry->GetRewards(quests.GetTracksCompleted())->CreateConcreteRewards(context)});
  }
  return track;
}

}  // namespace

std::optional<QuestsDTO> QuestsDTO::Create(const std::optional<QuestsPlayerData>& quests,
                                           const GameMetadataController& metadataController,
                                           const IGameContext& context) {
  const auto& config = metadataController.GameConfig().QuestsConfig;
  // Quests are also absent if content has no configuration for them, even for a player who has
  // quest data.
  if (!quests || !config) return std::nullopt;
  const platform::DateTime now = context.Container().GetInstance<ITimeUtils>().GetCurrentUtcDateTime();
  const std::optional<platform::DateTime> reset = quests->QuestStreakResetTimeUtc();
  // The client gets a duration, not a time: a reset at 12:00 seen at 09:30 gives 2:30. A reset
  // exactly at the current time already counts as passed, so the duration is never zero or
  // negative.
  return QuestsDTO{.Quests = CreateQuestDTOs(*quests, *config),
                   .RewardTrackEntries = BakeRewardTrack(context, *quests, *config),
                   .AccumulatedRewardTrackPoints = quests->GetRewardTrackProgress(),
                   .StreakAmount = quests->QuestStreakCount(),
                   .StreakResetTime = reset && *reset > now ? std::optional(*reset - now) : std::nullopt};
}

std::optional<AchievementsDTO> AchievementsDTO::Create(std::optional<AchievementsPlayerData>& achievements,
                                                       const GameMetadataController& metadataController) {
  if (!achievements) return std::nullopt;
  AchievementsDTO dto;
  for (const auto& [id, achievement] : metadataController.Achievements()) {
    const AchievementProgressPlayerData& progress = achievements->GetAchievementProgressData(id);
    // Filled by position, and both level members have the same type, so swapping them would still
    // compile.
    dto.Achievements.push_back({id, progress.UnclaimedLevel, progress.CurrentLevel, progress.CurrentProgress});
  }
  return dto;
}

}  // namespace engine
