// Starts analytics, and turns what happens in the game into its events: by listening, or by being told. Nothing here
// throws, so no failure of analytics can fail the game.
//
// Events about a run go through the provider that the caller passes, its own scope's, which adds the run's context.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/analytics/analytics_handlers.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {
struct InGameShopInputState;
}

namespace client {

class GameDataController;

struct ItemPickEventArgs {
  engine::EntityType Type{};
  std::vector<engine::EntityMetadataReferencesDTO> Options;
  std::optional<engine::EntityMetadataReferencesDTO> PickedItem;
  std::string Result;  // "Picked", "Skip" or "Rerolled"
};

class AnalyticsManager final : public AnalyticsHandlers {
 public:
  using Provider = engine::IAnalyticsEventProvider;

  void OnPlayerLevelUp(bool didTakeDoubleReward);

  // The run
  void OnSpinOccured();
  void OnItemPicked(const GameDataController& gameData, const ItemPickEventArgs& pick);
  void OnMidRunShopOpen(Provider& provider, platform::Guid shopID, const engine::InGameShopInputState& shop);
  void OnLastSpinShownAd(const GameDataController& gameData);
  void OnRevive(Provider& provider, float missingCurrency, std::optional<std::int32_t> gemsRevivedCost, bool adWatched);
  void OnReviveFromSpecialOffer(Provider& provider, const GameDataController& gameData);
  void OnAllStagesFinished(Provider& provider);
  void OnGameEnded(Provider& provider, const GameDataController& gameData, bool didFinishAllStages, bool fromMenu);
};

}  // namespace client
