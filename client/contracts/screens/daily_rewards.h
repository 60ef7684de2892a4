#pragma once

#include <optional>

#include "client/contracts/client_reward_data.h"
#include "platform/async/task.h"

namespace client {

class ScenesController;

// The week's daily gifts, of which today's can be claimed there. Ends when the player has closed it.
platform::Task<> ShowDailyReward(ScenesController& scenes);
// The same, but leaves it to the caller to show a relic, or to open a chest, which the player has by then.
platform::Task<std::optional<ClientRewardData>> TakeDailyReward(ScenesController& scenes);

}  // namespace client
