// Chooses the relic for one option of a chest. It first draws a hero by the shop's weights, unless a generic relic was
// requested. It then prefers a new relic if one was requested, then one that can still be upgraded, then any that the
// player owns. If there is none of the rarity, the next lower one is tried.
//
// If no available hero has a relic of a rarity, the result for that rarity is empty, even if there are generic relics.
// Throws if all heroes with such relics are locked.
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
