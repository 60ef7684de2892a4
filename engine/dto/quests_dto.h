// The daily quests and the achievements, as part of answers.
#pragma once

#include <optional>
#include <vector>

#include "engine/contracts/rewards.h"
#include "platform/core/date_time.h"
#include "platform/core/guid.h"

namespace engine {

class AchievementsPlayerData;
class GameMetadataController;
class IGameContext;
class QuestsPlayerData;

struct QuestDTO : platform::Object {
  platform::Guid Id;
  std::int64_t Target;

 protected:
  QuestDTO(const platform::Guid& id, std::int64_t target) : Id(id), Target(target) {}
};

struct ActiveQuestDTO final : QuestDTO {
  ActiveQuestDTO(const platform::Guid& id, std::int64_t currentProgress, std::int64_t target)
      : QuestDTO(id, target), CurrentProgress(currentProgress) {}

  std::int64_t CurrentProgress;
};

struct ClaimableQuestDTO final : QuestDTO {
  ClaimableQuestDTO(const platform::Guid& id, std::int64_t target) : QuestDTO(id, target) {}
};

struct ClaimedQuestDTO final : QuestDTO {
  ClaimedQuestDTO(const platform::Guid& id, std::int64_t target, platform::DateTimeOffset cooldownEnd)
      : QuestDTO(id, target), CooldownEnd(cooldownEnd) {}

  platform::DateTimeOffset CooldownEnd;  // when the slot gets its next quest
};

struct RewardTrackEntryDTO {
  std::int32_t CompletionAmount = 0;
  ConcreteRewards Rewards;  // for the player's current round of the track
};

struct QuestsDTO {
  std::vector<platform::Ref<const QuestDTO>> Quests;  // without empty slots
  std::vector<RewardTrackEntryDTO> RewardTrackEntries;
  std::int32_t AccumulatedRewardTrackPoints = 0;
  std::int32_t StreakAmount = 0;
  std::optional<platform::TimeSpan> StreakResetTime;  // from now; absent if it has passed

  // Returns nothing if the player has not unlocked quests.
  static std::optional<QuestsDTO> Create(const std::optional<QuestsPlayerData>& quests,
                                         const GameMetadataController& metadataController, const IGameContext& context);
};

struct AchievementDTO {
  platform::Guid Id;
  std::int32_t UnclaimedLevelIndex = 0;
  std::int32_t CurrentLevelIndex = 0;
  std::int64_t CurrentProgress = 0;
};

struct AchievementsDTO {
  std::vector<AchievementDTO> Achievements;  // all in content, in its order

  // Returns nothing if the player has not unlocked achievements. Achievements that are new to the player are added to
  // `achievements`.
  static std::optional<AchievementsDTO> Create(std::optional<AchievementsPlayerData>& achievements,
                                               const GameMetadataController& metadataController);
};

}  // namespace engine
