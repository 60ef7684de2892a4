/*
 * Declares functions for the daily rewards, one taking a run's scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterDailyRewards();
void InstallDailyGiftStep(platform::Scope& run);

}  // namespace client
