// What the player's currencies are for, in a few words.
#pragma once

#include <cstdint>
#include <string>

#include "client/contracts/client_reward_data.h"

namespace client {

// For example "gems for the shop". If the texts don't say it, only the name, and empty if there is none.
std::string PurposeOfCurrency(ClientRewardType type, std::int64_t amount);

}  // namespace client
