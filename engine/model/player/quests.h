// The daily quests. The player has a fixed number of quest slots. A slot contains first a placeholder, then an active
// quest, a claimable one and a claimed one. Some time later the claimed quest is replaced by a new one. Each claimed
// quest gives a point on the reward track, and a completed track extends the streak.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/foundations/past.h"
#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace engine {

class IDebug;
class IGameContext;
class IPlayerReward;
class IQuestsConfig;
class ITimeUtils;

enum class QuestDifficultyType : std::int32_t {
  Easy,
  Medium,
  Hard,
};
constexpr auto ValuesOf(QuestDifficultyType) {
  using enum QuestDifficultyType;
  return platform::Enumeration<Easy, Medium, Hard>;
}

// The content of a slot.
struct BaseQuestState : platform::Object {
  platform::Guid Id;  // of the quest in content
  std::int64_t Target = 0;
  QuestDifficultyType DifficultyType{};

  static void Describe(platform::Description<BaseQuestState>& type);

 protected:
  BaseQuestState() = default;
  BaseQuestState(const platform::Guid& id, std::int64_t target, QuestDifficultyType difficultyType)
      : Id(id), Target(target), DifficultyType(difficultyType) {}
};

// An empty slot that is waiting for a quest.
struct PlaceholderQuestState final : BaseQuestState {
  PlaceholderQuestState() = default;
  PlaceholderQuestState(const platform::Guid& id, std::int64_t target, QuestDifficultyType difficultyType)
      : BaseQuestState(id, target, difficultyType) {}
  static platform::Ref<PlaceholderQuestState> CreatePlaceholderQuest();

  static void Describe(platform::Description<PlaceholderQuestState>& type);
};

struct ActiveQuestState final : BaseQuestState {
  ActiveQuestState() = default;
  ActiveQuestState(const platform::Guid& id, std::int64_t target, QuestDifficultyType difficultyType)
      : BaseQuestState(id, target, difficultyType) {}

  std::int64_t CurrentProgress = 0;
  float LastThresholdNotified = 0;  // the share of the target at the last notification

  static void Describe(platform::Description<ActiveQuestState>& type);
};

struct ClaimableQuestState final : BaseQuestState {
  ClaimableQuestState() = default;
  ClaimableQuestState(const platform::Guid& id, std::int64_t target, QuestDifficultyType difficultyType,
                      platform::DateTimeOffset completionTime)
      : BaseQuestState(id, target, difficultyType), CompletionTime(completionTime) {}

  Past<platform::DateTimeOffset> CompletionTime;

  static void Describe(platform::Description<ClaimableQuestState>& type);
};

struct ClaimedQuestState final : BaseQuestState {
  ClaimedQuestState() = default;
  explicit ClaimedQuestState(const ClaimableQuestState& claimableQuest)
      : BaseQuestState(claimableQuest), CompletionTime(claimableQuest.CompletionTime) {}

  Past<platform::DateTimeOffset> CompletionTime;

  static void Describe(platform::Description<ClaimedQuestState>& type);
};

// The slots keep their order. A quest that replaces another one gets its place.
class QuestsPlayerData {
 public:
  QuestsPlayerData() = default;
  // All slots start with a placeholder.
  explicit QuestsPlayerData(const IQuestsConfig& questsConfig);

  std::vector<platform::Ref<BaseQuestState>> GetQuests() const;
  std::vector<platform::Ref<ActiveQuestState>> GetAllActiveQuests() const;
  std::vector<platform::Ref<ClaimableQuestState>> GetAllClaimableQuest() const;
  std::vector<platform::Ref<ClaimedQuestState>> GetAllClaimedQuest() const;
  platform::Ref<BaseQuestState> GetQuestStateById(const platform::Guid& id) const;

  // These functions log an error and change nothing if they don't find the quest.
  void ChangeQuestStateToActiveQuest(const platform::Guid& id, platform::Ref<ActiveQuestState> newQuestState,
                                     IDebug& debug);
  void ChangeQuestStateToClaimAble(const ActiveQuestState& quest, const ITimeUtils& timeUtils, IDebug& debug);
  void RemoveQuest(const platform::Guid& questId, IDebug& debug);

  PlaceholderQuestState& AddPlaceholderQuest();
  // Removes the first slots until `maxQuests` are left.
  void TruncateQuests(std::int32_t maxQuests);

  // Claims the completed quests, up to the end of the current track. The rest waits for the next call. The caller must
  // give the returned rewards to the player.
  std::vector<platform::Ref<const IPlayerReward>> Claim(const IGameContext& context, const IQuestsConfig& questsConfig);

  std::int32_t GetRewardTrackProgress() const { return _accumulatedTrackPoints; }
  std::int32_t GetTracksCompleted() const { return _tracksCompleted; }

  std::int32_t QuestStreakCount() const { return _questStreakCount; }
  // The time at which the streak ends unless it is extended.
  std::optional<platform::DateTime> QuestStreakResetTimeUtc() const { return _questStreakResetTimeUtc; }
  void ProgressStreak(const IGameContext& context);
  void ExtendStreakTime(const IGameContext& context);
  void ResetStreak();

  static void Describe(platform::Description<QuestsPlayerData>& type);

 private:
  void NameQuestsAsListed();

  platform::OrderedMap<platform::Guid, platform::Ref<BaseQuestState>> _assignedQuests;
  std::int32_t _accumulatedTrackPoints = 0;
  std::int32_t _tracksCompleted = 0;
  std::int32_t _questStreakCount = 0;
  std::optional<platform::DateTime> _questStreakResetTimeUtc;
};

}  // namespace engine
