#include "client/run/jackpot/module.h"

#include "client/integration/mirrors/player_data.h"
#include "client/run/jackpot/board_reward_flights.h"
#include "client/run/jackpot/jackpot.h"
#include "client/ui/flights/fly_package.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterJackpot() { platform::RegisterComponents<JackpotController>(); }

void InstallBoardRewards(platform::Scope& run) { run.Register<IBoardRewardFlights, BoardRewardFlights>(); }

}  // namespace client
