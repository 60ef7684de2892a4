#pragma once

#include "client/integration/mirrors/player_data.h"
#include "engine/dto/player_dto.h"
#include "tests/client/support/game_player.h"

namespace client {

// The game hears of a player who differs so from the last one. The engine knows nothing of it.
template <class Change>
void AnswerWith(GamePlayer& player, Change change) {
  PlayerDataController& mirror = player.Get<PlayerDataController>();
  const auto changed = platform::Make<engine::PlayerDTO>(*mirror.LastPlayerDto().Value());
  change(*changed);
  mirror.SetNewPlayerData(changed);
}

}  // namespace client
