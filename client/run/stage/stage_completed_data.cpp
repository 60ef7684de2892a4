#include "client/run/stage/stage_completed_data.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_query.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/fader/game_event_system.h"
#include "engine/api/forecast.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/responses/claim_responses.h"

namespace client {

using namespace platform;

Task<Ref<const StageCompletedData>> StageCompletedDataFactory::Create(Ref<const engine::StageCompletedEvent> event,
                                                                      bool isBestScore) const {
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem(
      "StageCompletedEventHandler GameEventSystemStatusChange");
  const auto data = Make<StageCompletedData>();
  data->Hero = _needs.GameData.CurrentHero();
  data->NewStageIndex = _needs.GameData.StagesCompleted();
  data->IsWorldVictory = _needs.GameData.IsWorldCompleted();
  data->WorldIndex = GetHeroWorldIndex(_needs.Resources, _needs.GameData.WorldId(), data->Hero).value_or(-1);
  data->BestScoreStageIndexWithHero =
      _needs.Heroes.GetCurrentHeroVisualModel().LastUnlockedStage().Visual().Value().value_or(0);
  // The toll comes from the context, because the event's numbers lack changes that a question mark has made to a later
  // stage.
  const engine::Toll next = _needs.SpecialStages.GetToll(data->NewStageIndex);
  data->NextStageCost = next.Coins;
  data->NextStageSpinsCount = next.Spins;
  data->RemoveSymbolTokenRewardCount = event->RemoveSymbolTokenRewardAmount;
  data->RerollTokenRewardCount = event->RerollTokensRewardAmount;
  data->NewBoardSize = event->NewBoardSize;
  if (isBestScore)
    data->UnlockedEntities = _needs.Query.GetEntitiesThatUnlocksWhenFinishStage(data->Hero, data->NewStageIndex);
  const engine::WorldMetadata& world = _needs.Resources.GetWorld(_needs.GameData.WorldId());
  if (const auto milestone = world.StageCompletedNumberToMilestoneReward.Find(data->NewStageIndex))
    data->XPAwarded = {.FinalExperienceGiven = (*milestone)->XpAmount, .BaseExperienceGiven = (*milestone)->XpAmount};

  ClientRewards& rewards = data->StageEndRewards;
  rewards = ToClientRewards(event->StageEndRewards, _needs.Resources);
  if (!_needs.GameData.IsInTutorial().Value()) {
    const ClientRewards claimed = co_await ClaimAllPreviousUnclaimed(data->WorldIndex);
    rewards.insert(rewards.end(), claimed.begin(), claimed.end());
  }
  if (event->InGameCurrencyAwarded != 0 && _needs.SpecialStages.IsMidRunShopUnlocked()) {
    data->MidRunShopCurrencyAmount = event->InGameCurrencyAwarded;
    rewards.push_back({ClientRewardType::MidRunShopCurrency, event->InGameCurrencyAwarded});
  }
  co_return data;
}

Task<ClientRewards> StageCompletedDataFactory::ClaimAllPreviousUnclaimed(std::int32_t worldIndex) const {
  ClientRewards rewards;
  // Takes a copy, because each answer changes the milestones.
  const GameDataController::Milestones milestones = _needs.GameData.StageCompletedNumberToMilestone();
  for (const auto& [stageNumber, before] : milestones) {
    const auto response = co_await Claim(worldIndex, stageNumber);
    if (!response || !IsValidResponse(response->Result)) continue;
    std::ranges::copy(ToClientRewards(response->Rewards, _needs.Resources), std::back_inserter(rewards));
    if (response->XpGained > 0) rewards.push_back({ClientRewardType::Experience, response->XpGained});
  }
  co_return rewards;
}

Task<bool> StageCompletedDataFactory::ClaimCurrentStageReward(std::int32_t worldIndex, std::int32_t stagesCompleted,
                                                              engine::ConcreteRewards& rewards) const {
  const auto response = co_await Claim(worldIndex, stagesCompleted);
  if (response && IsValidResponse(response->Result)) std::ranges::copy(response->Rewards, std::back_inserter(rewards));
  co_return static_cast<bool>(response);
}

Task<Ref<const engine::ClaimStageMilestoneTrackResponse>> StageCompletedDataFactory::Claim(
    std::int32_t worldIndex, std::int32_t stageNumber) const {
  const auto milestone = _needs.GameData.StageCompletedNumberToMilestone().Find(stageNumber);
  if (!milestone || !(*milestone)->IsClaimAble().Value()) co_return nullptr;
  const auto response =
      co_await _needs.MetaBridge.ClaimStageMilestoneReward(_needs.GameData.CurrentHero(), worldIndex, stageNumber);
  if (response->Player) _needs.PlayerData.SetNewPlayerData(response->Player).Dispose();
  co_return response;
}

}  // namespace client
