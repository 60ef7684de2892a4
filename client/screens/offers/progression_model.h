// A progression of live operations: tasks that add to a score, which the service keeps, and stages of that score, each
// with a prize. They are claimed one at a time, and the message itself remembers how many.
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
  std::int32_t Score = 0;  // on top of the earlier ones'
  platform::Ref<const KinoaRewardsModel> Rewards = {};
};

struct KinoaProgressionTemplateTaskModel {
  platform::Ref<const platform::Picture> ResourceIcon;
  std::string ResourceText;
  platform::Ref<const platform::Picture> ScoreIcon;
  std::string ScoreText;
};

// Where a score stands.
struct ProgressionScoreInfo {
  std::int32_t Progress = 0;
  std::int32_t TargetScore = 0;
  std::int32_t StageIndex = 0;

  bool operator==(const ProgressionScoreInfo&) const = default;
};

// It stops at the first stage that has yet to be claimed; with all of them claimed, beyond the last.
ProgressionScoreInfo GetScoreInfo(std::int32_t score, std::span<const KinoaProgressionStage> stages,
                                  std::int32_t nextStageToClaim);

struct KinoaProgressionTemplateModel {
  // Empty without a stage to show. Throws for a stage without a prize, or a number that is none.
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
