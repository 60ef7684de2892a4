// The answers to requests that begin, play and end a run.
#pragma once

#include <cstdint>

#include "engine/contracts/rewards.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/inventory_dto.h"
#include "engine/dto/responses/response.h"

namespace engine {

class IStageMetadata;

struct SetActiveGameResponse : BaseNonGameResponse, RunView {
  platform::Ptr<const IStageMetadata> Stage;  // the world's first, wherever the run stands
};

struct StateRefreshResponse final : BaseGameResponse {};

struct SpinResponse final : BaseGameResponse {
  // Before any item has acted.
  BoardDTO PreSpinBoard;
  InventoryDTO PreSpinInventory;
  BoardDTO PostSpinBoard;  // which may have grown
};

struct PickEntityResponse final : BaseGameResponse {
  platform::Ref<InGameEntityDTO> CreatedInGameEntity;  // absent unless something was picked and could be made
};

struct ReviveResponse final : BaseGameResponse {};

// All of this has been given by now.
struct EndGameResponse final : BaseGameResponse {
  ConcreteRewards WorldCompletedRewards;
  std::int32_t AmountOfPiggyBankCurrencyRewarded = 0;
  platform::OrderedMap<MetaGameResourceType, std::int64_t> MetaResourcesAwarded;
};

}  // namespace engine
