#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterChestScreens();
void InstallChestScreens(platform::Scope& global);
void InstallUnseenChestsGreeting(platform::Scope& run);

}  // namespace client
