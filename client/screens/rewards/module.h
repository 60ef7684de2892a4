#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRewardScreens();
void InstallNewFeaturesGreeting(platform::Scope& run);

}  // namespace client
