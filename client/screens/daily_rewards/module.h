#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterDailyRewards();
void InstallDailyGiftGreeting(platform::Scope& run);

}  // namespace client
