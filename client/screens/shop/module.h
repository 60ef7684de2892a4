/*
 * Declares the two set-up functions of the shop screen.
 */
#pragma once

namespace platform {
// Enough here, because Scope is only passed by reference.
class Scope;
}

namespace client {

void RegisterShopScreen();
void InstallShopScreen(platform::Scope& global);

}  // namespace client
