// The run as answers carry it; GameDtoFactory puts it together. It shows the moment at which it was made, except for
// the two members that are the run's own: those follow the run, and keep it alive.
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
  // As the run's modifiers make them.
  std::int32_t TotalAmountOfStageSpins = 0;
  std::int64_t StageCost = 0;

  // Throws for a stage that content doesn't have.
  static StageDataDTO Create(const GameMetadataController& metadataController, const IGameContext& context);
};

struct GameSessionDataDTO {
  platform::Ref<const GameFeatures> Features;  // the run's own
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

// Whether the player may watch an advert for tokens now.
struct InGameRvDataDTO {
  bool IsRemoveTokensRvAvailable = false;
  bool IsRerollTokensRvAvailable = false;
};

struct InGameLootGoblinDTO {
  ConcreteRewards Rewards;  // for catching it
  InstanceId LootGoblinInstanceId;

  // Empty while none is in the run.
  static std::optional<InGameLootGoblinDTO> Create(const std::optional<InGameLootGoblinData>& lootGoblinData);
};

struct GameDTO final : platform::Object {
  platform::Guid WorldId;
  std::int64_t RunNumber = 0;  // how many runs the hero had begun before
  StageDataDTO StageData;
  InventoryDTO Inventory;
  SimpleVector2Int BoardSize;
  GameSessionDataDTO GameSessionData;
  platform::Ref<const platform::OrderedMap<MetaGameResourceType, std::int64_t>> MetaResourcesAwarded;  // the run's own
  InGameRvDataDTO InGameRvData;
  std::optional<InGameLootGoblinDTO> LootGoblinDto;
  platform::DateTime GameStartTime;
  GameDtoEnrichments Enrichments;
  GameLuckDTO GameLuckDto;
};

}  // namespace engine
