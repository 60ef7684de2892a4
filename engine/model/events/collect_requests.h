// Parts of answers to which several services contribute.
#pragma once

#include "engine/foundations/signals.h"

namespace engine {

class Game;
class IGameContext;
class Player;
struct AdditiveXpDetailsDto;
struct BaseGameDtoEnrichment;
struct MultiplicativeXpDetailsDTO;

// Additional data about a run for the client.
struct CollectEnrichmentDtosRequest : ICollectRequest<BaseGameDtoEnrichment> {
  explicit CollectEnrichmentDtosRequest(const IGameContext& context) : Context(context) {}

  const IGameContext& Context;
};

// The amounts that add to a player's experience. The run may be absent.
struct CollectAdditiveXpDetailsDtoRequest : ICollectRequest<AdditiveXpDetailsDto> {
  CollectAdditiveXpDetailsDtoRequest(const engine::Player& player, platform::Ptr<const engine::Game> game)
      : Player(player), Game(game) {}

  const engine::Player& Player;
  platform::Ptr<const engine::Game> Game;
};

// The factors for the experience.
struct CollectXpMultiplierDetailsDtoRequest : ICollectRequest<MultiplicativeXpDetailsDTO> {
  CollectXpMultiplierDetailsDtoRequest(const engine::Player& player, platform::Ptr<const engine::Game> game)
      : Player(player), Game(game) {}

  const engine::Player& Player;
  platform::Ptr<const engine::Game> Game;
};

}  // namespace engine
