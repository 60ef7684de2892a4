/*
 * Calculates what things cost in the shop of a run and what the player earns there, and checks the
 * settings behind those numbers. Prices come from three kinds of source: formulas that take a
 * count, maps from rarity to a price or multiplier, and a list of escalating prices. The methods
 * keep no count of purchases or adverts themselves, so the caller passes it in. Several price
 * lookups rely on entries that AssertSetupValidity demands for every rarity.
 */
#include "engine/config/run/in_game_shop_config.h"

#include <algorithm>
#include <cmath>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/entity/metadata_references.h"
#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

// With base 10, growth 5 and divisor 2, stage index 0 gives (10 + 0) / 2 = 5. Index 9 gives (10 +
// 2.303 * 5) / 2 = 10.76, which is cut to 10; a Rounding of 4 then lowers it to 8.
std::int32_t InGameShopCurrencyGainConfig::Get(std::int32_t stageIndex) const {
  // A negative index counts as 0 and one above 50 as 50, so the logarithm gets a number from 1 to
  // 51 and is at least 0. The first stage therefore pays just the base divided by the divisor.
  const double growth = std::log(std::clamp(stageIndex, 0, 50) + 1.0) * GrowthFactor;
  const auto amount = CutToWhole<std::int32_t>((BaseValue + growth) / Divisor);
  // This exit also keeps the remainder below from dividing by zero.
  if (Rounding <= 0) return amount;
  // An amount smaller than one multiple becomes 0: with a Rounding of 10, a gain of 9 pays nothing
  // and a gain of 19 pays 10.
  return amount < Rounding ? 0 : amount - amount % Rounding;
}

// A positive divisor rules out division by zero in Get, and positive base and growth values keep
// the gain from being negative.
void InGameShopCurrencyGainConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                       Ptr<const Object> source) const {
  assert.IsTrue(BaseValue > 0, "Base value must be greater than 0", source);
  assert.IsTrue(Rounding >= 0, "Rounding must be greater or equal to 0", source);
  assert.IsTrue(GrowthFactor > 0, "Growth factor must be greater than 0", source);
  assert.IsTrue(Divisor > 0, "Divisor must be greater than 0", source);
}

void InGameShopCurrencyGainConfig::Describe(platform::Description<InGameShopCurrencyGainConfig>& type) {
  // The names in content start with an underscore and differ from the C++ names, so renaming a
  // field must leave its string as it is.
  type.Named("Varnhold.Core.Data.Metadata.InGameShopCurrencyGainConfig", "Varnhold.Core.Data")
      .Member<&InGameShopCurrencyGainConfig::BaseValue>("_baseValue")
      .Member<&InGameShopCurrencyGainConfig::Rounding>("_rounding")
      .Member<&InGameShopCurrencyGainConfig::GrowthFactor>("_growthFactor")
      .Member<&InGameShopCurrencyGainConfig::Divisor>("_divisor");
}

std::int32_t InGameShopConfig::GetReRollPrice(std::int32_t rerolledAmount) const {
  return RerollPriceFormula->GetFormulaOutput(rerolledAmount);
}

// The caller gets the same empty result for an absent list as for a list that yields no price.
std::optional<std::int32_t> InGameShopConfig::GetEntityUpgradePrice(std::int32_t updatedAmount, IDebug& debug) const {
  // May be absent, because a shop without booster packs needs no such list to pass its checks.
  return UpgradeEscalatingPrice ? UpgradeEscalatingPrice->GetPrice(updatedAmount, debug) : std::nullopt;
}

// Multiplies the symbol's price by the factors for its booster and its upgrade, and cuts to a
// whole number only at the end. A price of 5 with factors 1.5 and 2 gives 7.5 and then 15; cutting
// after the first step would give 14.
std::int32_t InGameShopConfig::GetEntityPrice(const SymbolMetadataReferences& references,
                                              const GameMetadataController& content) const {
  const RarityType rarity = content.GetSymbolById(references.EntityId())->Rarity;
  // A float holds whole numbers exactly only up to 16,777,216, so larger prices can lose their
  // last digits.
  auto price = static_cast<float>(SymbolRarityToPrice.At(rarity));
  // If the symbol has no booster, or the lookup finds none for its id, the price stays unchanged.
  // The factor follows the booster's rarity, whereas the upgrade factor below follows the
  // symbol's.
  if (const auto booster = references.BoosterId() ? content.GetEntityBoosterById(*references.BoosterId()) : nullptr) {
    price *= BoosterRarityPriceMultiplier.At(booster->Rarity);
  }
  if (references.IsUpgraded()) price *= UpgradeRarityPriceMultiplier.At(rarity);
  return CutToWhole<std::int32_t>(price);
}

std::int32_t InGameShopConfig::GetBoosterPackPrice(RarityType rarity) const {
  // Uses Find so that a missing rarity gives 0. The setup check relies on this when it asks for
  // the price of a rarity that may have no entry.
  const std::int32_t* const price = BoosterPackRarityToPrice.Find(rarity);
  return price ? *price : 0;
}

std::optional<std::int32_t> InGameShopConfig::GetInGameCurrencyRewardAmountFromRv(std::int32_t rvsWatched) const {
  // The count is of adverts already watched: with a limit of 1, a count of 0 earns a reward and a
  // count of 1 doesn't. A limit of 0 turns the rewards off.
  if (rvsWatched >= MaxRvsPerShop) return std::nullopt;
  return TokenRewardFromRv->GetFormulaOutput(rvsWatched);
}

// First come the rules for every shop, then the entries needed for each rarity, and last the rules
// that matter only if booster packs are sold.
void InGameShopConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                           Ptr<const Object> source) const {
  // The optional last argument is added to the end of the message, so that the rules in the loops
  // can name the rarity concerned.
  const auto require = [&](bool isMet, std::string_view rule, std::string_view rarity = "") {
    assert.IsTrue(isMet, std::string("[InGameShopConfig] ").append(rule).append(rarity), source);
  };

  assert.AssertIntegrity(RerollPriceFormula, source, false);
  assert.AssertIntegrity(InGameCurrencyFromStageIndexCompletion, source, false);
  require(HardCurrencyToInGameCurrencyExchangeRate > 0,
          "HardCurrencyToInGameCurrencyExchangeRate must be greater than 0");
  require(AmountOfSymbolsToSell > 0, "AmountOfSymbolsToSell must be greater than 0");
  // The same limit holds for symbols and for booster packs, but for each separately and not for
  // their sum.
  constexpr std::int32_t slots = EntityPickEventMetadata::MaxPickAmount;
  require(AmountOfSymbolsToSell <= slots, "AmountOfSymbolsToSell must be at most " + std::to_string(slots));
  require(AmountOfBoosterPacksToSell <= slots, "AmountOfBoosterPacksToSell must be at most " + std::to_string(slots));
  require(BoosterSpawnChance >= 0, "BoosterSpawnChance must be greater than or equal to 0");
  require(BoosterSpawnChance <= 1, "BoosterSpawnChance must be less than or equal to 1");
  require(SymbolUpgradeChance >= 0, "SymbolUpgradeChance must be greater than or equal to 0");
  require(SymbolUpgradeChance <= 1, "SymbolUpgradeChance must be less than or equal to 1");
  assert.IsNotNullOrEmpty(SymbolRarityWeights, "[InGameShopConfig] SymbolRarityWeights is null or empty", source);
  assert.IsNotNullOrEmpty(BoosterRarityChances, "[InGameShopConfig] BoosterRarityChances is null or empty", source);
  assert.IsNotNull(TokenRewardFromRv, "[InGameShopConfig] TokenRewardFromRv is null", source);
  assert.AssertIntegrity(TokenRewardFromRv, source, false);
  // Stands before the early return, so the id must be valid even in a shop that sells no booster
  // packs.
  assert.IsNotNull(container.GetInstance<GameMetadataController>().GetBoosterPackById(FirstTimeBoosterPackOfferId),
                   "[InGameShopConfig] FirstTimeBoosterPackOfferId is not a valid booster pack id", source);
  require(MaxRvsPerShop >= 0, "MaxRvsPerShop must be greater or equal to 0");
  // Goes through the rarities of the enumeration, so a new rarity needs an entry in all three
  // maps. GetEntityPrice depends on them.
  for (const auto& [rarity, name] : platform::NamedValues<RarityType>()) {
    require(SymbolRarityToPrice.Contains(rarity), "SymbolRarityToPrice does not contain a price for rarity: ", name);
    require(BoosterRarityPriceMultiplier.Contains(rarity),
            "BoosterRarityPriceMultiplier does not contain a price for rarity: ", name);
    require(UpgradeRarityPriceMultiplier.Contains(rarity),
            "UpgradeRarityPriceMultiplier does not contain a price for rarity: ", name);
  }

  require(AmountOfBoosterPacksToSell >= 0, "AmountOfBoosterPacksToSell must be greater than or equal to 0");
  // Without packs for sale, their weights and prices and the list of upgrade prices go unchecked.
  // The rule for negative amounts must stay above this line to be applied.
  if (AmountOfBoosterPacksToSell <= 0) return;
  assert.IsNotNullOrEmpty(BoosterPackRarityWeights, "[InGameShopConfig] BoosterPackRarityWeights is null or empty",
                          source);
  for (const auto& [rarity, name] : platform::NamedValues<RarityType>()) {
    // Only the presence of an entry for the rarity is tested here, not the size of its weight.
    require(std::any_of(BoosterPackRarityWeights.begin(), BoosterPackRarityWeights.end(),
                        [&](const auto& weight) { return weight->Result == rarity; }),
            "BoosterPackRarityWeights does not contain a weight for rarity: ", name);
    require(BoosterPackRarityToPrice.Contains(rarity),
            "BoosterPackRarityToPrice does not contain a price for rarity: ", name);
    // Fails for a price of 0 and also for a missing one, because GetBoosterPackPrice returns 0 in
    // both cases.
    require(GetBoosterPackPrice(rarity) > 0, "BoosterPackRarityToPrice must be greater than 0");
  }
  // Turns the optional into a pointer to its content, or null if it is absent, because an empty
  // optional must not be dereferenced.
  assert.AssertIntegrity(UpgradeEscalatingPrice ? &*UpgradeEscalatingPrice : nullptr, source, false);
}

void InGameShopConfig::Describe(platform::Description<InGameShopConfig>& type) {
  // FirstTimeBoosterPackOfferId is the one name here without the leading underscore. The strings
  // have to be kept exactly as content spells them.
  type.Named("Varnhold.Core.Data.Metadata.InGameShopConfig", "Varnhold.Core.Data")
      .Member<&InGameShopConfig::RerollPriceFormula>("_rerollPriceFormula")
      .Member<&InGameShopConfig::UpgradeEscalatingPrice>("_upgradeEscalatingPrice")
      .Member<&InGameShopConfig::HardCurrencyToInGameCurrencyExchangeRate>("_hardCurrencyToInGameCurrencyExchangeRate")
      .Member<&InGameShopConfig::AmountOfSymbolsToSell>("_amountOfSymbolsToSell")
      .Member<&InGameShopConfig::SymbolRarityWeights>("_symbolRarityWeights")
      .Member<&InGameShopConfig::SymbolRarityToPrice>("_symbolRarityToPrice")
      .Member<&InGameShopConfig::SymbolUpgradeChance>("_symbolUpgradeChance")
      .Member<&InGameShopConfig::BoosterRarityPriceMultiplier>("_boosterRarityPriceMultiplier")
      .Member<&InGameShopConfig::UpgradeRarityPriceMultiplier>("_upgradeRarityPriceMultiplier")
      .Member<&InGameShopConfig::BoosterSpawnChance>("_boosterSpawnChance")
      .Member<&InGameShopConfig::BoosterRarityChances>("_boosterRarityChances")
      .Member<&InGameShopConfig::InGameCurrencyFromStageIndexCompletion>("_inGameCurrencyFromStageIndexCompletion")
      .Member<&InGameShopConfig::AmountOfBoosterPacksToSell>("_amountOfBoosterPacksToSell")
      .Member<&InGameShopConfig::BoosterPackRarityWeights>("_boosterPackRarityWeights")
      .Member<&InGameShopConfig::BoosterPackRarityToPrice>("_boosterPackRarityToPrice")
      .Member<&InGameShopConfig::MaxRvsPerShop>("_maxRvsPerShop")
      .Member<&InGameShopConfig::TokenRewardFromRv>("_tokenRewardFromRv")
      .Member<&InGameShopConfig::FirstTimeBoosterPackOfferId>("FirstTimeBoosterPackOfferId");
}

}  // namespace engine
