/*
 * Declares the setup function for the chest shop's state.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallChests(platform::Scope& global);

}  // namespace client
