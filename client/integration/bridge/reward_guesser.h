#pragma once

#include <vector>

#include "client/contracts/client_reward_data.h"

namespace engine {
struct GameDTO;
struct PlayerDTO;
}  // namespace engine

namespace client {

// For answers that change currencies or tokens without listing them. What was spent has a negative amount. Nothing can
// be told without both players and the run before; without the run after, nothing about the run.
std::vector<ClientRewardData> GuessReward(platform::Ptr<const engine::PlayerDTO> playerBefore,
                                          platform::Ptr<const engine::PlayerDTO> playerAfter,
                                          platform::Ptr<const engine::GameDTO> gameBefore,
                                          platform::Ptr<const engine::GameDTO> gameAfter);

}  // namespace client
