/*
 * Declares functions for the equipment screen, one taking the global scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterEquipmentScreen();
void InstallEquipmentScreen(platform::Scope& global);

}  // namespace client
