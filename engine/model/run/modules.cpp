/*
 * Keeps the modules of a run and does the arithmetic on the values they hold. GameModuleProvider
 * files each module under a name taken from its type, which is how a second one of the same kind
 * is noticed. The two bonus modules share the helpers below and keep one combined factor per
 * source, while the shop module keeps one summed discount per source. Totals are not stored: each
 * getter works them out again from its map, so adding and removing only have to keep the entry of
 * one source right.
 */
#include "engine/model/run/modules.h"

#include <fmt/format.h>

#include "engine/foundations/debug.h"
#include "engine/foundations/math_utils.h"
#include "platform/core/description.h"

namespace engine {

namespace {

using BySource = platform::OrderedMap<SourceType, float>;

// TryAdd stores the first factor of a source as it is and fails if there is an entry, which is
// then multiplied. Factors 1.5 and 2 from one source leave a single entry of 3.
void MultiplyBonus(BySource& bonuses, SourceType sourceType, float bonus) {
  if (!bonuses.TryAdd(sourceType, bonus)) bonuses.At(sourceType) *= bonus;
}

// Undoes MultiplyBonus: an entry of 3 divided by 2 is 1.5 again. The entry stays even when it
// returns to 1, and a source without an entry is left alone.
void DivideBonus(BySource& bonuses, SourceType sourceType, float bonus) {
  // Dividing by 0 would put an infinity or NaN into the entry, and from there into the product of
  // all sources, so the entry is dropped instead.
  if (bonus == 0) {
    bonuses.Remove(sourceType);
  } else if (float* const present = bonuses.Find(sourceType)) {
    *present /= bonus;
  }
}

// Starts at 1, so a module without bonuses changes nothing. A single entry of 0 makes the whole
// product 0.
float Product(const BySource& bonuses) {
  float product = 1;
  for (const auto& [source, bonus] : bonuses) product *= bonus;
  return product;
}

}  // namespace

// The name has to be worked out before the module is moved into the map. A type that the platform
// has no record of falls back to the text of ToString, and two modules with the same text then
// count as the same kind.
void GameModuleProvider::Add(platform::Ref<IGameModule> module, IDebug& debug) {
  const IGameModule& added = *module;
  const platform::RecordType* const type = platform::FindType(typeid(added));
  const std::string name = type ? type->FullName() : added.ToString();
  if (!_dictionary.TryAdd(name, std::move(module))) {
    debug.Log(fmt::format("GameModuleProvider already contains a module of type {}", name), DebugMessageType::Error);
  }
}

// Adds in the order of the span, so of two modules of one kind the earlier stays. A duplicate is
// logged and does not stop the rest.
void GameModuleProvider::Add(std::span<const platform::Ref<IGameModule>> modules, IDebug& debug) {
  for (const platform::Ref<IGameModule>& module : modules) Add(module, debug);
}

void InGameShopPriceDiscountModule::AddDiscount(SourceType sourceType, float priceDiscount) {
  _priceDiscounts[sourceType] += priceDiscount;
}

// Looks the source up with Find, so that removing from an unknown source creates no entry. An
// entry that returns to 0 stays in the map.
void InGameShopPriceDiscountModule::RemoveDiscount(SourceType sourceType, float priceDiscount) {
  if (float* const present = _priceDiscounts.Find(sourceType)) *present -= priceDiscount;
}

float InGameShopPriceDiscountModule::GetTotalDiscount() const {
  float total = 0;
  for (const auto& [source, discount] : _priceDiscounts) total += discount;
  return total;
}

// Discounts of 0.25 and 0.5 leave a quarter of the price: 10 becomes 2.5 and is cut to 2.
// Discounts that sum to more than 1 give a negative price, which the maximum turns into 0.
std::int32_t InGameShopPriceDiscountModule::GetDiscountedPrice(std::int32_t price) const {
  return std::max(CutToWhole<std::int32_t>((1 - GetTotalDiscount()) * static_cast<float>(price)), 0);
}

void SeasonPassCurrencyBonusGameModule::AddBonus(SourceType sourceType, float bonus) {
  MultiplyBonus(_currencyBonuses, sourceType, bonus);
}
void SeasonPassCurrencyBonusGameModule::RemoveBonus(SourceType sourceType, float bonus) {
  DivideBonus(_currencyBonuses, sourceType, bonus);
}
float SeasonPassCurrencyBonusGameModule::GetCurrencyMultiplier() const { return Product(_currencyBonuses); }

void XpBonusGameModule::AddXpBonus(SourceType sourceType, float xpBonus) {
  MultiplyBonus(_xpBonuses, sourceType, xpBonus);
}
void XpBonusGameModule::RemoveXpBonus(SourceType sourceType, float xpBonus) {
  DivideBonus(_xpBonuses, sourceType, xpBonus);
}
float XpBonusGameModule::GetTotalXpMultiplier() const { return Product(_xpBonuses); }

// A score of 0 or less is ignored, so callers pass the gain and not the new total.
void TournamentGameModule::IncreaseScore(std::int64_t score) {
  if (score > 0) TournamentCurrentScore = SafeLongAddition(TournamentCurrentScore, score);
}

void GameModuleProvider::Describe(platform::Description<GameModuleProvider>& type) {
  type.Named("Varnhold.Core.Data.Game.GameModuleProvider", "Varnhold.Core.Data")
      .Member<&GameModuleProvider::_dictionary>("_dictionary");
}

// The quoted names stand apart from the C++ ones: the field _priceDiscounts is described as
// PriceDiscounts, so renaming the field must not change the string.
void InGameShopPriceDiscountModule::Describe(platform::Description<InGameShopPriceDiscountModule>& type) {
  type.Named("Varnhold.Core.Data.Game.InGameShopPriceDiscountModule", "Varnhold.Core.Data")
      .Member<&InGameShopPriceDiscountModule::_priceDiscounts>("PriceDiscounts");
}

void SeasonPassCurrencyBonusGameModule::Describe(platform::Description<SeasonPassCurrencyBonusGameModule>& type) {
  type.Named("Varnhold.Core.Data.Game.SeasonPassCurrencyBonusGameModule", "Varnhold.Core.Data")
      .Member<&SeasonPassCurrencyBonusGameModule::_currencyBonuses>("CurrencyBonuses");
}

void XpBonusGameModule::Describe(platform::Description<XpBonusGameModule>& type) {
  type.Named("Varnhold.Core.Data.Game.XpBonusGameModule", "Varnhold.Core.Data")
      .Member<&XpBonusGameModule::_xpBonuses>("XpBonuses");
}

void TournamentGameModule::Describe(platform::Description<TournamentGameModule>& type) {
  type.Named("Varnhold.Core.Data.Game.TournamentGameModule", "Varnhold.Core.Data")
      .Member<&TournamentGameModule::Seed>("Seed")
      .Member<&TournamentGameModule::StartTimeUtc>("StartTimeUtc")
      .Member<&TournamentGameModule::EndTimeUtc>("EndTimeUtc")
      .Member<&TournamentGameModule::TournamentCurrentScore>("TournamentCurrentScore");
}

}  // namespace engine
