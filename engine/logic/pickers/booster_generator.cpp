/*
 * Rolls for each offered symbol whether it gets a booster and which one. The picker and the shop
 * each prepare rarity weights and a spawn chance, then hand them to SelectsBoostersIds, which goes
 * through the symbols by place and asks SelectBoosterId for a booster when a roll succeeds. Only
 * the picker path uses luck and the pity counter, which is kept in the run and so carries over
 * from one picker to the next. The symbols must already be in their final order, because forced
 * boosters are matched to them by place.
 */
#include "engine/logic/pickers/booster_generator.h"

#include <algorithm>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/logic/pickers/picker_luck.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;

bool BoosterGeneratorService::IsToggledOn(const Game& game) const {
  return game.IsFeatureActive(FeatureType::EntityBoosters);
}

void BoosterGeneratorService::GenerateBoostersForPicker(const IGameContext& context,
                                                        const SymbolPickEventMetadata& picker,
                                                        const PickerOptions& symbols) const {
  Game& game = *context.Game();
  if (!IsToggledOn(game)) return;

  const PickerEntityBoosterConfig& config = *_content.GameConfig().PickerEntityBoosterConfig;
  WeightedChanceGenerator<RarityType> rarities(_random, config.BoosterRarityChances);
  // Boosters follow the rarity locks and the luck of symbols, which is why the symbol type is
  // passed here.
  _luck.StripLockedRarities(game, rarities, EntityType::Symbol);
  _luck.ApplyLuckModifierOnWeightGenerator(rarities, _luck.SymbolLuckModifier(context, picker));

  // A reference into the run's data, so the assignment at the end is kept for the next picker even
  // though this method is const.
  std::int32_t& pity = game.GameLuckData.BoosterPityCounter;
  SelectsBoostersIds(context, rarities, config.BoosterSpawnChance + CalculatePityModifier(pity), symbols,
                     picker.ForcedBoosterIds);
  const auto isBoosted = [](const auto& symbol) {
    return platform::As<SymbolMetadataReferences>(symbol)->BoosterId().has_value();
  };
  // Counts pickers, not symbols: one boosted symbol, forced or drawn, resets the counter, and a
  // picker without any adds 1 however many symbols it offers.
  pity = std::ranges::any_of(symbols, isBoosted) ? 0 : pity + 1;
}

void BoosterGeneratorService::GenerateBoostersForInGameShop(const IGameContext& context,
                                                            const PickerOptions& symbols) const {
  if (!IsToggledOn(*context.Game())) return;
  const InGameShopConfig& shop = *_content.GameConfig().InGameShopConfig;
  WeightedChanceGenerator<RarityType> rarities(_random, shop.BoosterRarityChances);
  SelectsBoostersIds(context, rarities, shop.BoosterSpawnChance, symbols, {});
}

std::optional<Guid> BoosterGeneratorService::SelectBoosterId(const Player& player, const Game& game,
                                                             RarityType chosenRarity) const {
  if (!IsToggledOn(game)) return std::nullopt;

  const auto& rarities = platform::NamedValues<RarityType>();
  // Goes from the highest rarity down and skips those above the chosen one, so the first rarity
  // with a candidate is the nearest. This relies on the named values being in ascending order.
  for (auto rarity = rarities.rbegin(); rarity != rarities.rend(); ++rarity) {
    if (rarity->Value > chosenRarity) continue;
    std::vector<Guid> candidates;
    for (const auto& [id, booster] : _content.GetEntityBoostersForRarity(rarity->Value)) {
      // A booster without a hero type suits every hero.
      const bool suitsHero = !booster->HeroType || booster->HeroType == game.InGameHeroType;
      if (suitsHero && _lockers.IsUnlocked(*booster, player)) candidates.push_back(id);
    }
    // The list is not empty here, so there is a first pick to take.
    if (!candidates.empty()) return _random.PickRandom(candidates, 1).front();
  }
  _debug.Log("No unlocked boosters for rarity " + platform::ToString(chosenRarity), DebugMessageType::Error);
  return std::nullopt;
}

void BoosterGeneratorService::SelectsBoostersIds(const IGameContext& context,
                                                 WeightedChanceGenerator<RarityType>& rarities, float chance,
                                                 const PickerOptions& symbols,
                                                 std::span<const Guid> forcedBoosterIds) const {
  // Comes before the loop, so the tutorial holds back forced boosters too.
  if (IsInTutorial(context)) return;

  for (std::size_t place = 0; place < symbols.size(); ++place) {
    SymbolMetadataReferences& symbol = *platform::As<SymbolMetadataReferences>(symbols[place]);
    const bool isForced = place < forcedBoosterIds.size();
    const auto metadata = _content.GetSymbolById(symbol.EntityId());
    // An unknown symbol is treated like one that can't be boosted. Neither takes a random draw.
    if (!metadata || !metadata->IsBoostable) {
      if (isForced) {
        _debug.Log("Forced booster for non-boostable entity " + symbol.EntityId().ToString(), DebugMessageType::Error);
      }
      continue;
    }

    std::optional<Guid> boosterId;
    if (isForced) {
      // A forced booster skips the spawn chance, the rarity draw and the checks for hero and
      // unlocking.
      boosterId = forcedBoosterIds[place];
    } else if (_random.Chance01(chance)) {
      // The rarity is drawn only after the spawn roll has succeeded, so the number of random draws
      // depends on the outcome.
      boosterId = SelectBoosterId(*context.Player(), *context.Game(), rarities.GenerateWeightedResult());
    }
    // The forced id is empty if the provider had no booster to give.
    if (boosterId && *boosterId != Guid()) symbol.Boost(*boosterId, context, _signals);
  }
}

float BoosterGeneratorService::CalculatePityModifier(std::int32_t pityCounter) const {
  const BoosterInPickerLuckConfig& config = *_content.GameConfig().BoosterInPickerLuckConfig;
  // With a modifier of 0.05 and a maximum of 0.2, a counter of 3 adds 0.15 to the spawn chance,
  // and a counter of 6 adds 0.2 instead of 0.3.
  return std::min(config.PityCounterLuckModifier * static_cast<float>(pityCounter), config.PityCounterMaxLuckModifier);
}

}  // namespace engine
