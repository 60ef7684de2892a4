#include "client/screens/offers/progression_model.h"

#include <fmt/format.h>

#include "client/analytics/events/data_movement.h"
#include "client/screens/offers/claimed_stages.h"
#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/shop/shop_context.h"
#include "platform/drawing/picture.h"

namespace client {

namespace {

std::string Numbered(const char* key, int number) { return fmt::format(fmt::runtime(key), number); }

std::vector<KinoaProgressionTemplateTaskModel> GetTasks(const KinoaMessageWrapper& message) {
  using namespace KinoaExternalConst;
  std::vector<KinoaProgressionTemplateTaskModel> tasks;
  for (int n = 1; message.Texts().Contains(Numbered(ProgressionTemplate_ProgressionTaskKeyTemplate, n)); ++n) {
    tasks.push_back({message.ImageOrNone(Numbered(ProgressionTemplate_ProgressionTaskImageKeyTemplate, n)),
                     message.TextOrEmpty(Numbered(ProgressionTemplate_ProgressionTaskInfoKeyTemplate, n)),
                     message.ImageOrNone(ProgressionTemplate_ScoreImageKey),
                     message.TextOrEmpty(Numbered(ProgressionTemplate_ProgressionTaskScoreKeyTemplate, n))});
  }
  return tasks;
}

std::vector<KinoaProgressionStage> GetStages(const ShopContext& shop, const KinoaMessageWrapper& wrapper) {
  using namespace KinoaExternalConst;
  const platform::LiveOpsMessage& message = wrapper.Message;
  std::vector<KinoaProgressionStage> stages;
  for (int n = 1;
       const auto* const score = wrapper.Texts().Find(Numbered(ProgressionTemplate_StageScoreKeyTemplate, n)); ++n) {
    const auto& prize = message.Data.value().Buttons.At(Numbered(ProgressionTemplate_StageRewardKeyTemplate, n));
    stages.push_back({ParseMessageNumber(*score),
                      KinoaRewardsModel::Create(shop.ShopOrderedPurchasableChestModels(),
                                                {AnalyticPlayerDataMovementSourceType::KinoaProgression, message, n},
                                                prize.Resources)});
  }
  return stages;
}

}  // namespace

ProgressionScoreInfo GetScoreInfo(std::int32_t score, std::span<const KinoaProgressionStage> stages,
                                  std::int32_t nextStageToClaim) {
  std::int32_t index = 0;
  for (const KinoaProgressionStage& stage : stages) {
    if (score < stage.Score) return {score, stage.Score, index};
    if (index == nextStageToClaim) return {stage.Score, stage.Score, index};
    score -= stage.Score;
    ++index;
  }
  return {score, 0, index};
}

auto KinoaProgressionTemplateModel::Create(const ShopContext& shop, const platform::Ref<KinoaMessageWrapper>& message)
    -> std::optional<KinoaProgressionTemplateModel> {
  std::vector<KinoaProgressionStage> stages = GetStages(shop, *message);
  const auto score = static_cast<std::int32_t>(std::fmin(std::fmax(message->Message.Score, INT32_MIN), INT32_MAX));
  const ProgressionScoreInfo current = GetScoreInfo(score, stages, GetNextUnclaimedStageIndex(message->Message));
  if (current.StageIndex == std::ssize(stages)) return std::nullopt;
  return KinoaProgressionTemplateModel{message, GetTasks(*message), std::move(stages), current};
}

}  // namespace client
