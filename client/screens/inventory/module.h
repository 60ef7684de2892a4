/*
 * Declares two inventory functions; Scope is passed by reference, so a forward declaration is
 * enough.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterInventory();
void InstallInventory(platform::Scope& run);

}  // namespace client
