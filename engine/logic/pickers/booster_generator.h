// Decides which offered symbols come with a booster, and adds the boosters to the references that it is given. Symbols
// in the tutorial get none. In a run where boosters are switched off, it draws and counts nothing.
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

  // Takes the picker's luck and its forced boosters into account. Each picker without a booster raises the chance for
  // the next one.
  void GenerateBoostersForPicker(const IGameContext& context, const SymbolPickEventMetadata& picker,
                                 const PickerOptions& symbols) const;
  // Uses only the shop's own chances.
  void GenerateBoostersForInGameShop(const IGameContext& context, const PickerOptions& symbols) const;

  // Draws a booster that is unlocked for the player and suits the run's hero. It has the given rarity, or else the
  // nearest lower one. If there is none, that is logged.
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
