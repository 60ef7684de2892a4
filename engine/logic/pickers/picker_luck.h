// How luck shapes what pickers offer. Luck comes from items, from skipped pickers, from the length of the run and from
// being a beginner; it shifts the weights of rarities. Every counter lives in the run or the player, and every number
// in the configuration.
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

  // All the luck of a symbol picker: what it was made with, the spins' and the beginner's; capped, and lessened in a
  // run that goes well.
  float SymbolLuckModifier(const IGameContext& context, const EntityPickEventMetadata& picker) const;
  float CalculateBaseSymbolLuckModifier(platform::Ptr<const Game> game) const;  // from the run's spins
  float GetBeginnersLuck(const Player& player) const;
  float CalculateCappedLuckModifier(float luck) const;
  // Pity and stage luck of one rarity. It is no part of a picker's luck.
  float CalculateRarityBasedSymbolLuckModifier(const IGameContext& context, RarityType rarity) const;

  // Disables the rarities that the run has not come far enough for. Relics have no such limit.
  void StripLockedRarities(const Game& game, RarityGenerator& generator, EntityType entityType) const;
  // Luck above 1 favours the higher rarities, and luck below 1 the lower ones. Less than none counts as none.
  void ApplyLuckModifierOnWeightGenerator(RarityGenerator& generator, float luck) const;

  // Asking about an entity records it: from then on the player's statistics name it.
  NewEntityWeightType GetIndividualEntityLuckType(Player& player, const platform::Guid& entityId) const;
  float CalculateIndividualEntityLuck(Player& player, const platform::Guid& entityId) const;

  void UpdateRarityPityCounters(const IGameContext& context,
                                std::span<const platform::Ptr<const IEntityMetadata>> offered) const;

  // Skipping a picker makes the next ones luckier.
  void OnSignalReceived(const EntityPickedSignal& signal) override;

 private:
  const EntityLuckModifiersConfig& Config() const;

  const GameMetadataController& _content;
  const IDynamicDifficultyService& _difficulty;
  IDebug& _debug;
};

}  // namespace engine
