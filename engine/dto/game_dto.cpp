/*
 * Builds the smaller pieces of the run's answer from the live game. Most values are copied, while
 * the features stay shared with the run. The stage's cost is worked out from content and the
 * context, because modifiers can change it.
 */
#include "engine/dto/game_dto.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/context.h"
#include "engine/model/run/game.h"

namespace engine {

StageDataDTO StageDataDTO::Create(const GameMetadataController& metadataController, const IGameContext& context) {
  const Game& game = *context.Game();
  const GameStageData& data = game.StageData;
  const StageMetadata& stage = *metadataController.GetWorldById(game.WorldId)->StageAt(data.StageMetaDataIndex);
  // The total is a sum of two counters: a spin number of 3 with 4 spins remaining gives 7.
  return {.StageMetaDataIndex = data.StageMetaDataIndex,
          .Balance = data.Balance,
          .RemainingStageSpins = data.RemainingStageSpins,
          .TotalAmountOfStageSpins = data.CurrentStageSpinNumber + data.RemainingStageSpins,
          .StageCost = stage.GetModifiedCost(context)};
}

GameSessionDataDTO GameSessionDataDTO::Create(const Game& game) {
  const GameSessionData& session = game.GameSessionData;
  // The reference owns the whole game but points at a member inside it, so the features can't
  // outlive their memory.
  return {.Features = {&game, &session.Features},
          .StagesCompleted = session.StagesCompleted,
          .TotalAmountOfSpins = session.TotalAmountOfSpins,
          .RewardsMultiplier = session.RewardsMultiplier};
}

GameLuckDTO GameLuckDTO::Create(const GameLuckData& gameLuck) {
  return {gameLuck.RelicPickerLuckLevelIndex, gameLuck.RelicPickerLuckPoints};
}

std::optional<InGameLootGoblinDTO> InGameLootGoblinDTO::Create(
    const std::optional<InGameLootGoblinData>& lootGoblinData) {
  if (!lootGoblinData) return std::nullopt;
  return InGameLootGoblinDTO{lootGoblinData->Rewards, lootGoblinData->LootGoblinInstanceId};
}

}  // namespace engine
