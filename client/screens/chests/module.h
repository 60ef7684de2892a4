/*
 * Declares two functions that set up the chest screens.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterChestScreens();
void InstallChestScreens(platform::Scope& global);

}  // namespace client
