// Decides which symbols on offer come with a booster, and puts it on the very references that it is given. Nothing is
// boosted in the tutorial. In a run that has boosters switched off nothing is drawn or counted either.
#pragma once

#include "engine/logic/pickers/entity_picker.h"

namespace engine {

class ContentLockerHandler;
class Game;
class GameSignalController;
class Player;

class BoosterGeneratorService {
 public:
  BoosterGeneratorService(const GameMetadataController& content, const PickerLuckModifiersController& luck,
                          IRandomProvider& random, IDebug& debug, const ContentLockerHandler& lockers,
                          GameSignalController& signals)
      : _content(content), _luck(luck), _random(random), _debug(debug), _lockers(lockers), _signals(signals) {}

  bool IsToggledOn(const Game& game) const;

  // With the picker's luck and its forced boosters; every picker without a booster raises the chance of the next.
  void GenerateBoostersForPicker(const IGameContext& context, const SymbolPickEventMetadata& picker,
                                 const PickerOptions& symbols) const;
  // With the shop's own chances and nothing else.
  void GenerateBoostersForInGameShop(const IGameContext& context, const PickerOptions& symbols) const;

  // One that is open to the player and the run's hero, of that rarity or else of the nearest below it. That there is
  // none is logged.
  std::optional<platform::Guid> SelectBoosterId(const Player& player, const Game& game, RarityType chosenRarity) const;

 private:
  void SelectsBoostersIds(const IGameContext& context, WeightedChanceGenerator<RarityType>& rarities, float chance,
                          const PickerOptions& symbols, std::span<const platform::Guid> forcedBoosterIds) const;
  float CalculatePityModifier(std::int32_t pityCounter) const;

  const GameMetadataController& _content;
  const PickerLuckModifiersController& _luck;
  IRandomProvider& _random;
  IDebug& _debug;
  const ContentLockerHandler& _lockers;
  GameSignalController& _signals;
};

}  // namespace engine
