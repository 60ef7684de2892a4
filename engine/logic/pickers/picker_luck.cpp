/*
 * Turns counters and configuration into luck, and luck into modifiers for the weights of rarities.
 * SymbolLuckModifier adds up the luck of one picker, and ApplyLuckModifierOnWeightGenerator puts a
 * luck value into a generator, skipping the rarities that StripLockedRarities has disabled. Luck
 * for a single rarity or entity is worked out apart from that sum. The counters move in
 * UpdateRarityPityCounters, when a picker is made, and in OnSignalReceived, when it is answered.
 */
#include "engine/logic/pickers/picker_luck.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/context.h"
#include "engine/contracts/difficulty.h"
#include "engine/model/player/player.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;
using platform::Ptr;

namespace {

// Grows with the count until it reaches max: 0.1 each with a maximum of 0.5 gives 0.3 for 3 and
// 0.5 for 8.
float Accumulated(float each, std::int32_t count, float max) { return std::min(each * static_cast<float>(count), max); }

float PityLuck(const RarityLuckConfig& config, std::int32_t counter) {
  if (!config.PityCounterLuckModifier) return 0;
  if (!config.PityCounterMaxLuckModifier) return *config.PityCounterLuckModifier;
  return Accumulated(*config.PityCounterLuckModifier, counter, *config.PityCounterMaxLuckModifier);
}

// Steps replace each other and do not add up. With 0.1 from stage 1 and 0.3 from stage 5, stage 4
// gets 0.1 and stage 5 gets 0.3. Before the first step the result is 0.
float StageLuck(const RarityLuckConfig& config, std::int32_t stageNumber) {
  std::optional<std::int32_t> latest;
  for (const auto& [from, luck] : config.LuckModifierFromStageNumber) {
    // An empty optional compares less than any number, so the first step that fits is taken, and
    // the order of the map does not matter.
    if (from <= stageNumber && from > latest) latest = from;
  }
  return latest ? config.LuckModifierFromStageNumber.At(*latest) : 0;
}

}  // namespace

const EntityLuckModifiersConfig& PickerLuckModifiersController::Config() const {
  return *_content.GameConfig().EntityLuckModifiersConfig;
}

float PickerLuckModifiersController::SymbolLuckModifier(const IGameContext& context,
                                                        const EntityPickEventMetadata& picker) const {
  const float own = picker.LuckModifierSnapshot ? picker.LuckModifierSnapshot->LuckBonus() : 0;
  const float luck = own + CalculateBaseSymbolLuckModifier(context.Game()) + GetBeginnersLuck(*context.Player());
  const std::optional<float> difficulty = context.Game()->DynamicDifficultyData.LastSpinDdaModifier;
  // The cap is applied before the difficulty, so luck above the cap cannot make up for the
  // lowering.
  return _difficulty.CalculateModifiedLuckModifierByDifficulty(CalculateCappedLuckModifier(luck), difficulty);
}

float PickerLuckModifiersController::CalculateBaseSymbolLuckModifier(Ptr<const Game> game) const {
  if (!game) return 0;
  return Accumulated(Config().PerSpinLuckModifier, game->GameSessionData.TotalAmountOfSpins,
                     Config().MaxLuckModifierFromSpins);
}

float PickerLuckModifiersController::GetBeginnersLuck(const Player& player) const {
  const NewPlayerLuckConfig& config = *_content.GameConfig().NewPlayerLuckConfig;
  const auto spins = static_cast<float>(player.Progress.StatisticsTracker.SpinAmount);
  // Falls in a straight line: a modifier of 2 over 10 spins gives 2 at the start, 1 after 5 spins
  // and 0 from 10 on. The comparison also keeps a duration of 0 away from the division.
  return spins >= config.DurationInSpins ? 0 : config.LuckModifier * (1 - spins / config.DurationInSpins);
}

float PickerLuckModifiersController::CalculateCappedLuckModifier(float luck) const {
  return std::min(luck, Config().MaxLuckModifier);
}

float PickerLuckModifiersController::CalculateRarityBasedSymbolLuckModifier(const IGameContext& context,
                                                                            RarityType rarity) const {
  const Ptr<const Game> game = context.Game();
  const RarityLuckConfig* const config = Config().RarityLuckConfigs.Find(rarity);
  if (!game || !config) return 0;
  return PityLuck(*config, game->GameLuckData.RarityPityCounters[rarity]) +
         StageLuck(*config, game->GameSessionData.StagesCompleted + 1);
}

bool PickerLuckModifiersController::IsLocked(const Game& game, RarityType rarity) const {
  const RarityLuckConfig* const config = Config().RarityLuckConfigs.Find(rarity);
  return config && game.GameSessionData.StagesCompleted < config->MinStageNumber;
}

void PickerLuckModifiersController::StripLockedRarities(const Game& game, RarityGenerator& generator,
                                                        EntityType entityType) const {
  if (entityType == EntityType::Relic) return;
  for (WeightedChance<RarityType>& option : generator.Chances()) {
    if (IsLocked(game, option.Result)) option.SetEnabled(false);
  }
}

// The modifier is luck to the power of (rank / divider + 1), plus 1. With a divider of 2, luck 2
// gives 3 for rank 0 and 5 for rank 2, while luck 0.5 gives 1.5 and 1.25. Luck 1 gives 2 for each
// rank, which keeps their proportions.
void PickerLuckModifiersController::ApplyLuckModifierOnWeightGenerator(RarityGenerator& generator, float luck) const {
  const double base = luck > 0 ? luck : 0;
  for (WeightedChance<RarityType>& option : generator.Chances()) {
    if (!option.Enabled()) continue;
    auto rank = static_cast<std::int32_t>(option.Result);
    // A value outside the enumeration is treated as rank 0, so its raw number cannot inflate the
    // exponent.
    if (platform::NameOf(option.Result).empty()) {
      _debug.Log(fmt::format("Unknown rarity type {0}", rank), DebugMessageType::Error);
      rank = 0;
    }
    const float exponent = static_cast<float>(rank) / Config().RarityModifierEffectDivider + 1;
    option.SetModifier(static_cast<float>(std::pow(base, double{exponent})) + 1);
  }
}

// Picks are tested first: an entity picked often enough is Regular, however rarely it appeared.
// With appearance limits of 1 for High and 4 for any luck, 1 gives High, 4 gives Mid and 5 gives
// Regular.
NewEntityWeightType PickerLuckModifiersController::GetIndividualEntityLuckType(Player& player,
                                                                               const Guid& entityId) const {
  using enum NewEntityWeightType;
  const NewEntityLuckConfig& config = Config().NewEntityLuckConfig;
  const EntityStatisticsTracker& met = player.Progress.StatisticsTracker.EntitiesStatistics[entityId];
  if (met.SelectedInPickerAmount >= config.MaxAmountOfPicksForAnyLuckModifer) return Regular;
  if (met.AppearedInPickerAmount <= config.MaxAmountOfAppearancesForHighLuckModifer) return High;
  return met.AppearedInPickerAmount <= config.MaxAmountOfAppearancesForAnyLuckModifer ? Mid : Regular;
}

float PickerLuckModifiersController::CalculateIndividualEntityLuck(Player& player, const Guid& entityId) const {
  return Config().NewEntityLuckConfig.NewEntityWeights[GetIndividualEntityLuckType(player, entityId)];
}

void PickerLuckModifiersController::UpdateRarityPityCounters(
    const IGameContext& context, std::span<const Ptr<const IEntityMetadata>> offered) const {
  // Goes through the named rarities and not the offer, so that the missing ones are counted too.
  // The offered pointers must not be null.
  for (const auto& named : platform::NamedValues<RarityType>()) {
    const bool isOffered = std::ranges::any_of(offered, [&](auto entity) { return entity->Rarity == named.Value; });
    std::int32_t& counter = context.Game()->GameLuckData.RarityPityCounters[named.Value];
    counter = isOffered ? 0 : counter + 1;
  }
}

void PickerLuckModifiersController::OnSignalReceived(const EntityPickedSignal& signal) {
  const EntityLuckModifiersConfig& config = Config();
  PickerLuckData& luck = signal.Context.Game()->PickerLuckData;
  // An answer without an entity is a skip, and a pick starts the count again. At 0.1 per skip and
  // a maximum of 0.25, three skips give 0.25 and a pick then gives 0. The count of automatic skips
  // below is not reset by a pick.
  luck.SkipCounter = signal.PickedEntity ? 0 : luck.SkipCounter + 1;
  luck.SkipLuckBonus = Accumulated(config.PerSkipLuckModifier, luck.SkipCounter, config.MaxLuckModifierFromSkips);
  if (signal.Request.ActionType == PickActionType::AutoSkip) ++luck.AutoSkipCounter;
  luck.AutoSkipLuckBonus =
      Accumulated(config.PerAutoSkipLuckModifier, luck.AutoSkipCounter, config.MaxLuckModifierFromAutoSkips);
}

}  // namespace engine
