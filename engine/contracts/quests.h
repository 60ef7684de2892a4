// The settings for daily quests.
#pragma once

#include <cstdint>
#include <span>

#include "engine/contracts/rewards.h"
#include "platform/core/ref.h"

namespace engine {

// A reward on the reward track.
class IQuestRewardTrackEntry : public platform::Object, public IGameIntegrityTestable {
 public:
  // The number of claimed quests since the start of the track. It is above zero.
  virtual std::int32_t RequiredQuestCompletion() const = 0;
  virtual platform::Ref<const IPlayerReward> GetRewards(std::int32_t tracksCompleted) const = 0;
};

class IQuestsConfig {
 public:
  virtual ~IQuestsConfig() = default;
  virtual std::int32_t AssignedQuestsAmount() const = 0;
  virtual std::span<const platform::Ref<const IQuestRewardTrackEntry>> QuestRewardTrack() const = 0;
  // The additional rewards for each level of the streak.
  virtual std::span<const platform::Ref<const IPlayerReward>> BonusPerStreakLevel() const = 0;
};

}  // namespace engine
