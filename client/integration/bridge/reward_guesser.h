#pragma once

#include <vector>

#include "client/contracts/client_reward_data.h"

namespace engine {
struct GameDTO;
struct PlayerDTO;
}  // namespace engine

namespace client {

// For answers that change currencies or tokens without listing the changes: finds them by comparison. Amounts that were
// spent are negative. The result is empty if a player or `gameBefore` is absent. Without `gameAfter` it contains no
// changes of the run.
std::vector<ClientRewardData> GuessReward(platform::Ptr<const engine::PlayerDTO> playerBefore,
                                          platform::Ptr<const engine::PlayerDTO> playerAfter,
                                          platform::Ptr<const engine::GameDTO> gameBefore,
                                          platform::Ptr<const engine::GameDTO> gameAfter);

}  // namespace client
