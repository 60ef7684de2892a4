// The offers and prices of the shop in a run, and how the player earns its currency. Prices are in shop currency.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/contracts/formulas.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/primitives/escalating_price.h"
#include "engine/model/run/entity_pick.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class GameMetadataController;
class SymbolMetadataReferences;

// The currency for completing a stage: (base + ln(stage number) * growth) / divisor. It doesn't grow after stage index
// 50.
struct InGameShopCurrencyGainConfig final : IGameIntegrityTestable {
  std::int32_t BaseValue = 1;
  std::int32_t Rounding = 0;  // the result is rounded down to a multiple of this; 0 means no rounding
  float GrowthFactor = 1;
  float Divisor = 1;

  std::int32_t Get(std::int32_t stageIndex) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<InGameShopCurrencyGainConfig>& type);
};

class InGameShopConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  InGameShopCurrencyGainConfig InGameCurrencyFromStageIndexCompletion;
  // The value of one gem in shop currency, for players who have too little of it.
  std::int32_t HardCurrencyToInGameCurrencyExchangeRate = 0;
  // The prices depend on the number of earlier purchases in this shop.
  platform::Ref<const IUnaryIntFormula<std::int32_t>> RerollPriceFormula;
  std::optional<EscalatingPrice> UpgradeEscalatingPrice;

  // Symbols
  std::int32_t AmountOfSymbolsToSell = 0;
  WeightedRarities SymbolRarityWeights;
  platform::OrderedMap<RarityType, std::int32_t> SymbolRarityToPrice;
  float SymbolUpgradeChance = 0;
  platform::OrderedMap<RarityType, float> UpgradeRarityPriceMultiplier;  // for each rarity of the symbol
  float BoosterSpawnChance = 0.1f;
  WeightedRarities BoosterRarityChances;
  platform::OrderedMap<RarityType, float> BoosterRarityPriceMultiplier;  // for each rarity of the booster

  // Booster packs
  std::int32_t AmountOfBoosterPacksToSell = 1;
  WeightedRarities BoosterPackRarityWeights;
  platform::OrderedMap<RarityType, std::int32_t> BoosterPackRarityToPrice;
  platform::Guid FirstTimeBoosterPackOfferId;  // a gift in the first shop that the player ever sees

  // Adverts
  std::int32_t MaxRvsPerShop = 1;
  platform::Ref<const IUnaryIntFormula<std::int32_t>> TokenRewardFromRv;

  std::int32_t GetReRollPrice(std::int32_t rerolledAmount) const;
  // Returns nothing if there are no more upgrades.
  std::optional<std::int32_t> GetEntityUpgradePrice(std::int32_t updatedAmount, IDebug& debug) const;
  // Throws for an unknown symbol, and for a rarity without a price.
  std::int32_t GetEntityPrice(const SymbolMetadataReferences& references, const GameMetadataController& content) const;
  // Returns 0 for a rarity without a price.
  std::int32_t GetBoosterPackPrice(RarityType rarity) const;
  // Returns nothing if there are no more rewards for adverts in this shop.
  std::optional<std::int32_t> GetInGameCurrencyRewardAmountFromRv(std::int32_t rvsWatched) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<InGameShopConfig>& type);
};

}  // namespace engine
