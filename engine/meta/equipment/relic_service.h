// Picks the relic for one option of a chest: first a hero by the shop's weights, unless a generic relic is asked for,
// then a new relic if one is asked for, else one that can still be upgraded, else any that the player owns. Where the
// rarity has none, the next lower one is tried.
//
// A rarity in which no available hero has a relic yields nothing, not even a generic one. Throws where all heroes that
// have one are locked.
#pragma once

#include <vector>

#include "engine/contracts/relics.h"

namespace engine {

class GameMetadataController;
class IDebug;
class IRandomProvider;

class RelicService final : public IRelicService {
 public:
  RelicService(const GameMetadataController& content, IRandomProvider& random, IDebug& debug)
      : _content(content), _random(random), _debug(debug) {}

  platform::Guid TryPickRelic(const Player& player, const platform::OrderedSet<platform::Guid>& relicPool,
                              RarityType rarity, bool isNewItem,
                              const platform::OrderedSet<HeroType>& availableHeroTypes, bool isGenericRelic) override;

 private:
  HeroType DrawHero(const Player& player, const platform::OrderedSet<HeroType>& heroTypes);
  std::vector<platform::Guid> PreferredRelics(const Player& player, const platform::OrderedSet<platform::Guid>& relics,
                                              RarityType rarity, bool isNewItem) const;

  const GameMetadataController& _content;
  IRandomProvider& _random;
  IDebug& _debug;
};

}  // namespace engine
