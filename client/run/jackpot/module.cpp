#include "client/utils/module.h"

#include "client/integration/mirrors/player_data.h"
#include "client/run/jackpot/board_reward_flights.h"
#include "client/run/jackpot/jackpot.h"
#include "client/ui/flights/fly_package.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module RunJackpotModule = {
    .RegisterTypes{[] { platform::RegisterComponents<JackpotController>(); }},
    .InstallRun{[](platform::Scope& run) { run.Register<IBoardRewardFlights, BoardRewardFlights>(); }},
};

}  // namespace client
