// What the shop in the middle of a run offers and asks, and how its currency is earned. Prices are in shop currency.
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

// What completing a stage pays: (base + ln(stage number) * growth) / divisor, which stops growing after index 50.
struct InGameShopCurrencyGainConfig final : IGameIntegrityTestable {
  std::int32_t BaseValue = 1;
  std::int32_t Rounding = 0;  // down to a multiple of this; 0 for none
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
  // What one unit of hard currency is worth to a player who is short.
  std::int32_t HardCurrencyToInGameCurrencyExchangeRate = 0;
  // By how many the player has had in this shop.
  platform::Ref<const IUnaryIntFormula<std::int32_t>> RerollPriceFormula;
  std::optional<EscalatingPrice> UpgradeEscalatingPrice;

  // Symbols
  std::int32_t AmountOfSymbolsToSell = 0;
  WeightedRarities SymbolRarityWeights;
  platform::OrderedMap<RarityType, std::int32_t> SymbolRarityToPrice;
  float SymbolUpgradeChance = 0;
  platform::OrderedMap<RarityType, float> UpgradeRarityPriceMultiplier;  // by the symbol's rarity
  float BoosterSpawnChance = 0.1f;
  WeightedRarities BoosterRarityChances;
  platform::OrderedMap<RarityType, float> BoosterRarityPriceMultiplier;  // by the booster's rarity

  // Booster packs
  std::int32_t AmountOfBoosterPacksToSell = 1;
  WeightedRarities BoosterPackRarityWeights;
  platform::OrderedMap<RarityType, std::int32_t> BoosterPackRarityToPrice;
  platform::Guid FirstTimeBoosterPackOfferId;  // a gift in the player's very first shop

  // Adverts
  std::int32_t MaxRvsPerShop = 1;
  platform::Ref<const IUnaryIntFormula<std::int32_t>> TokenRewardFromRv;

  std::int32_t GetReRollPrice(std::int32_t rerolledAmount) const;
  // Empty when there are no more upgrades.
  std::optional<std::int32_t> GetEntityUpgradePrice(std::int32_t updatedAmount, IDebug& debug) const;
  // Throws for an unknown symbol, and for a rarity that has no price.
  std::int32_t GetEntityPrice(const SymbolMetadataReferences& references, const GameMetadataController& content) const;
  // 0 for a rarity that has no price.
  std::int32_t GetBoosterPackPrice(RarityType rarity) const;
  // Empty when the shop pays for no more adverts.
  std::optional<std::int32_t> GetInGameCurrencyRewardAmountFromRv(std::int32_t rvsWatched) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<InGameShopConfig>& type);
};

}  // namespace engine
