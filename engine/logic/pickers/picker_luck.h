// Calculates how luck changes what pickers offer. Luck comes from items, from skipped pickers, from the length of the
// run and from being a new player. It changes the weights of rarities. Counters are stored in the run or the player,
// and constants in the configuration.
#pragma once

#include "engine/config/pickers/luck.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

class GameMetadataController;
class IDynamicDifficultyService;
class IEntityMetadata;

class PickerLuckModifiersController final : public Receives<EntityPickedSignal> {
 public:
  using RarityGenerator = WeightedChanceGenerator<RarityType>;

  PickerLuckModifiersController(const GameMetadataController& content, const IDynamicDifficultyService& difficulty,
                                IDebug& debug)
      : _content(content), _difficulty(difficulty), _debug(debug) {}

  // The total luck of a symbol picker: from its snapshot, from the run's spins and from being a new player. It is
  // capped, and lowered in a run that goes well.
  float SymbolLuckModifier(const IGameContext& context, const EntityPickEventMetadata& picker) const;
  float CalculateBaseSymbolLuckModifier(platform::Ptr<const Game> game) const;  // from the run's spins
  float GetBeginnersLuck(const Player& player) const;
  float CalculateCappedLuckModifier(float luck) const;
  // The luck for one rarity, from pickers without it and from the stage. It is not part of a picker's luck.
  float CalculateRarityBasedSymbolLuckModifier(const IGameContext& context, RarityType rarity) const;

  // Whether symbols of this rarity come only later in the run.
  bool IsLocked(const Game& game, RarityType rarity) const;
  // Disables the rarities that are locked. Relics have no such limit.
  void StripLockedRarities(const Game& game, RarityGenerator& generator, EntityType entityType) const;
  // Luck above 1 favours higher rarities, and luck below 1 favours lower ones. Negative luck counts as 0.
  void ApplyLuckModifierOnWeightGenerator(RarityGenerator& generator, float luck) const;

  // Calling this adds the entity to the player's statistics if it is not there yet.
  NewEntityWeightType GetIndividualEntityLuckType(Player& player, const platform::Guid& entityId) const;
  float CalculateIndividualEntityLuck(Player& player, const platform::Guid& entityId) const;

  void UpdateRarityPityCounters(const IGameContext& context,
                                std::span<const platform::Ptr<const IEntityMetadata>> offered) const;

  // Skipping a picker raises the luck of the next ones.
  void OnSignalReceived(const EntityPickedSignal& signal) override;

 private:
  const EntityLuckModifiersConfig& Config() const;

  const GameMetadataController& _content;
  const IDynamicDifficultyService& _difficulty;
  IDebug& _debug;
};

}  // namespace engine
