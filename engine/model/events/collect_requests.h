// Parts of answers that several services add to.
#pragma once

#include "engine/foundations/signals.h"

namespace engine {

class Game;
class IGameContext;
class Player;
struct AdditiveXpDetailsDto;
struct BaseGameDtoEnrichment;
struct MultiplicativeXpDetailsDTO;

// What else the client is to know about a run.
struct CollectEnrichmentDtosRequest : ICollectRequest<BaseGameDtoEnrichment> {
  explicit CollectEnrichmentDtosRequest(const IGameContext& context) : Context(context) {}

  const IGameContext& Context;
};

// What adds to a player's experience; the run may be absent.
struct CollectAdditiveXpDetailsDtoRequest : ICollectRequest<AdditiveXpDetailsDto> {
  CollectAdditiveXpDetailsDtoRequest(const engine::Player& player, platform::Ptr<const engine::Game> game)
      : Player(player), Game(game) {}

  const engine::Player& Player;
  platform::Ptr<const engine::Game> Game;
};

// What multiplies it.
struct CollectXpMultiplierDetailsDtoRequest : ICollectRequest<MultiplicativeXpDetailsDTO> {
  CollectXpMultiplierDetailsDtoRequest(const engine::Player& player, platform::Ptr<const engine::Game> game)
      : Player(player), Game(game) {}

  const engine::Player& Player;
  platform::Ptr<const engine::Game> Game;
};

}  // namespace engine
