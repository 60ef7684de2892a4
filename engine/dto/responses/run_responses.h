// Answers to requests that start, play and end a run.
#pragma once

#include <cstdint>

#include "engine/contracts/rewards.h"
#include "engine/dto/board_dto.h"
#include "engine/dto/inventory_dto.h"
#include "engine/dto/responses/response.h"
#include "engine/model/entity/boosted_symbol.h"
#include "engine/model/entity/metadata_references.h"

namespace engine {

class IStageMetadata;

struct SetActiveGameResponse : BaseNonGameResponse, RunView {
  platform::Ptr<const IStageMetadata> Stage;  // the world's first stage, even if the run is in a later one
};

struct StateRefreshResponse final : BaseGameResponse {};

struct SpinResponse final : BaseGameResponse {
  // The board before any item has acted.
  BoardDTO PreSpinBoard;
  InventoryDTO PreSpinInventory;
  BoardDTO PostSpinBoard;  // may be larger than before the spin
};

struct PickEntityResponse final : BaseGameResponse {
  platform::Ref<InGameEntityDTO> CreatedInGameEntity;  // absent if nothing was picked, or if it could not be created
};

// ---- The inventory

struct RemoveSymbolResponse final : BaseGameResponse {};
struct DuplicateSymbolInstanceResponse final : BaseGameResponse {};
struct ActivateEntityManuallyResponse final : BaseGameResponse {};

struct ReplaceSymbolsResponse final : BaseGameResponse {
  // Maps each symbol to the one that replaced it. That is the symbol itself if it was upgraded, and EmptyId if there is
  // none.
  platform::OrderedMap<InstanceId, InstanceId> ReplacementMap;
};

struct BoostSymbolInstancesResponse final : BaseGameResponse {
  BoostedSymbolList BoostedSymbols;
};

// ---- Events and adverts

struct QuestionMarkChoiceResponse final : BaseGameResponse {};
struct SpecialEventPickResponse final : BaseGameResponse {};
struct ProcessPreRelicPickStateResponse final : BaseGameResponse {};
struct LetEscapingLootGoblinEscapeResponse final : BaseGameResponse {};

struct ExtendStageForEscapingLootGoblinResponse final : BaseGameResponse {
  ConcreteRewards RewardsFromBundle;
};

struct PostSymbolPickRvOfferResponse final : BaseGameResponse {
  platform::Ref<const SymbolMetadataReferences> NewEntityState;  // absent if nothing was improved
};

struct GetTokensFromRvResponse final : BaseGameResponse {
  std::int32_t AmountOfTokensGiven = 0;
};

// ---- The run's shop, and offers

struct InGameShopPurchaseResponse final : BaseGameResponse {};
struct InGameShopUpgradeSymbolResponse final : BaseGameResponse {};
struct InGameShopRerollResponse final : BaseGameResponse {};
struct InGameShopWatchRvResponse final : BaseGameResponse {};
struct InGameShopCloseResponse final : BaseGameResponse {};
struct AddInGameCurrencyRvResponse final : BaseGameResponse {};
struct InGameCurrencyRvSkipResponse final : BaseGameResponse {};
struct AddBoosterPackIapResponse final : BaseGameResponse {};
struct IapBoosterPackSkipResponse final : BaseGameResponse {};

struct BoosterPackPurchaseResponse final : BaseGameResponse {
  BoostedSymbolList BoostedSymbols;
};

struct InGameCurrencyRvGetResponse final : BaseGameResponse {
  std::int32_t AmountOfInGameCurrencyAdded = 0;
};

struct IapBoosterIsApplicableResponse final : BaseGameResponse {
  bool isApplicable = false;
};

// ---- The end

struct ReviveResponse final : BaseGameResponse {};

// All of this has already been given.
struct EndGameResponse final : BaseGameResponse {
  ConcreteRewards WorldCompletedRewards;
  std::int32_t AmountOfPiggyBankCurrencyRewarded = 0;
  platform::OrderedMap<MetaGameResourceType, std::int64_t> MetaResourcesAwarded;
};

}  // namespace engine
