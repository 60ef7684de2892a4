// A progression is an offer of live operations. It has tasks that add to a score, which the service stores, and stages
// of that score, each with a reward. The rewards are claimed one after the other. The message stores how many have been
// claimed.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "client/state/liveops/rewards_model.h"

namespace platform {
class Picture;
}

namespace client {

class KinoaMessageWrapper;
class ShopContext;

struct KinoaProgressionStage {
  std::int32_t Score = 0;  // counted from the end of the previous stage
  platform::Ref<const KinoaRewardsModel> Rewards = {};
};

struct KinoaProgressionTemplateTaskModel {
  platform::Ref<const platform::Picture> ResourceIcon;
  std::string ResourceText;
  platform::Ref<const platform::Picture> ScoreIcon;
  std::string ScoreText;
};

// The progress for a score.
struct ProgressionScoreInfo {
  std::int32_t Progress = 0;
  std::int32_t TargetScore = 0;
  std::int32_t StageIndex = 0;

  bool operator==(const ProgressionScoreInfo&) const = default;
};

// Doesn't go beyond the first stage that hasn't been claimed. If all have been claimed, the result is beyond the last
// one.
ProgressionScoreInfo GetScoreInfo(std::int32_t score, std::span<const KinoaProgressionStage> stages,
                                  std::int32_t nextStageToClaim);

struct KinoaProgressionTemplateModel {
  // Empty if there is no stage to show. Throws if a stage has no reward, or if a number is invalid.
  static std::optional<KinoaProgressionTemplateModel> Create(const ShopContext& shop,
                                                             const platform::Ref<KinoaMessageWrapper>& message);

  bool IsLastStage() const { return Current.StageIndex + 1 == std::ssize(Stages); }
  bool CanClaim() const { return Current.Progress >= Current.TargetScore; }

  platform::Ref<KinoaMessageWrapper> OriginalMessage;
  std::vector<KinoaProgressionTemplateTaskModel> ProgressionTasks;
  std::vector<KinoaProgressionStage> Stages;
  ProgressionScoreInfo Current;
};

}  // namespace client
