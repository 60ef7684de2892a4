// The data of a completed stage that the screens after it show.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/integration/rewards/client_rewards.h"
#include "client/run/stage/experience_model.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/primitives/vector2.h"
#include "engine/model/run/hero_and_game_mode.h"

namespace engine {
struct ClaimStageMilestoneTrackResponse;
struct StageCompletedEvent;
}  // namespace engine

namespace client {

class GameDataController;
class HeroesData;
class IMetaEngineBridge;
class PlayerDataController;
class SpecialStageContext;
class VarnholdResourceProvider;
class VarnholdResourceQuery;

struct StageCompletedData final : platform::Object {
  // First the stage's own rewards, then those of the claimed milestones, then the shop's currency.
  ClientRewards StageEndRewards;
  ExperienceModel XPAwarded;
  bool IsWorldVictory = false;
  std::int64_t NextStageCost = 0;
  std::int32_t NextStageSpinsCount = 0;
  std::int32_t RemoveSymbolTokenRewardCount = 0;
  std::int32_t RerollTokenRewardCount = 0;
  std::optional<engine::SimpleVector2Int> NewBoardSize;
  engine::HeroType Hero{};
  std::int32_t NewStageIndex = 0;  // also the completed stage's number, because indices begin at 0
  std::int32_t BestScoreStageIndexWithHero = 0;
  std::int32_t WorldIndex = -1;
  std::optional<std::int32_t> MidRunShopCurrencyAmount;  // absent while the shop is locked

  // Only screens/spare/pay_window.h shows these, and no stage gives them yet.
  std::vector<platform::Guid> UnlockedEntities;
  std::optional<std::int32_t> NextLevelEntitiesUnlocked;  // a stage's number
  std::optional<engine::RarityType> NextRarityInsurance;
  std::int32_t CountToNextRarity = 0;  // of stages
};

// The other kinds of reward are shown when the next stage is announced.
inline bool IsShownByCelebration(const ClientRewardData& reward) {
  return reward.ClientRewardType == ClientRewardType::Experience ||
         reward.ClientRewardType == ClientRewardType::MidRunShopCurrency;
}

class StageCompletedDataFactory final {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const VarnholdResourceQuery& Query;
    IMetaEngineBridge& MetaBridge;
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    HeroesData& Heroes;
    const SpecialStageContext& SpecialStages;
  };
  explicit StageCompletedDataFactory(const Needs& needs) : _needs(needs) {}

  // Also claims the hero's due milestones, except in the tutorial.
  platform::Task<platform::Ref<const StageCompletedData>> Create(platform::Ref<const engine::StageCompletedEvent> event,
                                                                 bool isBestScore) const;
  // Claims the milestone of that number of completed stages, and adds its rewards. Returns false if there is none to
  // claim.
  platform::Task<bool> ClaimCurrentStageReward(std::int32_t worldIndex, std::int32_t stagesCompleted,
                                               engine::ConcreteRewards& rewards) const;

 private:
  // Claims one milestone after another, and returns what they have brought: for each its rewards, then its experience.
  // A refusal is reported and passed over.
  platform::Task<ClientRewards> ClaimAllPreviousUnclaimed(std::int32_t worldIndex) const;
  // Returns nothing if that milestone can't be claimed.
  platform::Task<platform::Ref<const engine::ClaimStageMilestoneTrackResponse>> Claim(std::int32_t worldIndex,
                                                                                      std::int32_t stageNumber) const;

  const Needs _needs;
};

}  // namespace client
