// The player's answers in a run, except those to pickers (pick_entity_request.h). Requests only contain data; their
// handlers check it.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/run/revive.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IEntityMetadataReferences;

// ---- The start. If the hero has a run in that mode, it continues.

struct SetActiveGameToHeroGameRequest {
  HeroType SelectedHero{};
};

struct SetActiveGameToEventGameRequest {
  platform::Guid WorldId;
  HeroType SelectedHero{};
};

// ---- Before a spin

struct SpinRequest {
  std::int32_t SpinInvestment = 0;  // the stake: how many of the stage's spins this one costs
};

struct ActivateEntityManuallyRequest {
  InstanceId EntityToActivate;
};

struct RemoveSymbolRequest {
  engine::InstanceId InstanceId;
};

// ---- Events

// Opens the relic picker that was announced.
struct ProcessPreRelicPickStateRequest {};

// Asks which of a picker's options the engine would choose.
struct GetPickSuggestionRequest {
  std::vector<platform::Ref<const IEntityMetadataReferences>> EntitySelection;
  bool IsSkipSupported = false;
};

struct QuestionMarkChoiceRequest {
  std::int32_t ChosenIndex = 0;  // among the options, or 999 for watching the advert
};

struct SpecialEventPickRequest {
  std::int32_t PickedOptionIndex = 0;
};

struct ReplaceSymbolsRequest {
  platform::OrderedSet<InstanceId> SymbolsToReplace;
};

struct DuplicateSymbolInstanceRequest {
  engine::InstanceId InstanceId;
};

struct BoostSymbolInstancesRequest {
  std::vector<InstanceId> InstanceIds;
};

struct LetEscapingLootGoblinEscapeRequest {};
struct ExtendStageForEscapingLootGoblinRequest {
  bool IsBundleGiven = false;  // if true, the player got the bundle with the payment, and only the spins are missing
};

// ---- The shop between stages

struct InGameShopPurchaseRequest {
  platform::Guid OfferId;
};

struct InGameShopPurchaseBoosterPackRequest {
  platform::Guid OfferId;
  std::optional<std::vector<std::int32_t>> SymbolsToBoostInstanceIds{};  // for packs that let the player choose
};

struct InGameShopUpgradeSymbolRequest {
  InstanceId EntityId;
};

struct InGameShopRerollRequest {};
struct InGameShopWatchRvRequest {};
struct InGameShopCloseRequest {};

// ---- Offers that the client adds to a run

struct AddInGameCurrencyRvRequest {
  platform::Guid ClientOfferId;
  std::int32_t AmountOfInGameCurrency = 0;
};
struct InGameCurrencyRvGetRequest {};
struct InGameCurrencyRvSkipRequest {};

struct AddBoosterPackIapRequest {
  platform::Guid ClientOfferId;
  platform::Guid PackId;
};
struct IapBoosterIsApplicableRequest {};
struct IapBoosterPackPurchaseRequest {
  std::optional<std::vector<std::int32_t>> SymbolsToBoostInstanceIds;
};
struct IapBoosterPackSkipRequest {};

// ---- Rewarded adverts

struct GetRerollTokensFromRvRequest {};
struct GetRemoveTokensFromRvRequest {};

struct PostSymbolPickRvOfferRequest {
  bool DidWatchRv = false;
};

// ---- The end

struct EndGameRequest {};

struct ReviveRequest {
  bool IsAdRevive = false;  // if false, it costs gems
};

// The client has sold a revive. The engine gives what the client says, without checking it.
struct ClientTrustReviveFromBundleRequest {
  std::optional<ReviveRewardData> Rewards;
};

}  // namespace engine
