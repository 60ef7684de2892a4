// The run, as part of answers; GameDtoFactory creates it. It shows the run at the time of the answer, except for two
// members that belong to the run itself: they change with the run, and keep it alive.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/contracts/rewards.h"
#include "engine/dto/enrichment_dto.h"
#include "engine/dto/inventory_dto.h"
#include "engine/model/enumerations/reward_types.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/ordered_map.h"

namespace engine {

class Game;
class IGameContext;
struct GameFeatures;
struct GameLuckData;
struct InGameLootGoblinData;

struct StageDataDTO {
  std::int32_t StageMetaDataIndex = 0;
  std::int64_t Balance = 0;
  std::int32_t RemainingStageSpins = 0;
  // Includes the spins that a second chance has added.
  std::int32_t TotalAmountOfStageSpins = 0;
  std::int64_t StageCost = 0;

  // Throws for a stage that is missing in content.
  static StageDataDTO Create(const GameMetadataController& metadataController, const IGameContext& context);
};

struct GameSessionDataDTO {
  platform::Ref<const GameFeatures> Features;  // belongs to the run itself
  std::int32_t StagesCompleted = 0;
  std::int32_t TotalAmountOfSpins = 0;
  float RewardsMultiplier = 1;

  static GameSessionDataDTO Create(const Game& game);
};

struct GameLuckDTO {
  std::int32_t RelicPickerLuckLevelIndex = 0;
  std::int32_t RelicPickerLuckPoints = 0;

  static GameLuckDTO Create(const GameLuckData& gameLuck);
};

// Whether the player can get tokens by watching an advert now.
struct InGameRvDataDTO {
  bool IsRemoveTokensRvAvailable = false;
  bool IsRerollTokensRvAvailable = false;
};

struct InGameLootGoblinDTO {
  ConcreteRewards Rewards;  // for catching the goblin
  InstanceId LootGoblinInstanceId;

  // Returns nothing if there is no goblin in the run.
  static std::optional<InGameLootGoblinDTO> Create(const std::optional<InGameLootGoblinData>& lootGoblinData);
};

struct GameDTO final : platform::Object {
  platform::Guid WorldId;
  std::int64_t RunNumber = 0;  // the number of runs that the hero had started before
  StageDataDTO StageData;
  InventoryDTO Inventory;
  SimpleVector2Int BoardSize;
  GameSessionDataDTO GameSessionData;
  // Belongs to the run itself.
  platform::Ref<const platform::OrderedMap<MetaGameResourceType, std::int64_t>> MetaResourcesAwarded;
  InGameRvDataDTO InGameRvData;
  std::optional<InGameLootGoblinDTO> LootGoblinDto;
  platform::DateTime GameStartTime;
  GameDtoEnrichments Enrichments;
  GameLuckDTO GameLuckDto;
};

}  // namespace engine
