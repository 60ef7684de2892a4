/*
 * Declares two functions; a forward declaration of Scope is enough here.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterFlights();
void InstallFlights(platform::Scope& global);

}  // namespace client
