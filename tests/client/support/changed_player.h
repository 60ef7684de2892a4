#pragma once

#include "client/integration/mirrors/player_data.h"
#include "engine/dto/player_dto.h"
#include "tests/client/support/game_player.h"

namespace client {

// Gives the client a changed copy of the last player data, as if the engine had sent it. The engine keeps its own data.
template <class Change>
void AnswerWith(GamePlayer& player, Change change) {
  PlayerDataController& mirror = player.Get<PlayerDataController>();
  const auto changed = platform::Make<engine::PlayerDTO>(*mirror.LastPlayerDto().Value());
  change(*changed);
  mirror.SetNewPlayerData(changed);
}

}  // namespace client
