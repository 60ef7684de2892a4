#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRewardScreens();
void InstallFeaturePages(platform::Scope& global);
void InstallNewFeaturesGreeting(platform::Scope& run);

}  // namespace client
