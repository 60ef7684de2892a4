// The parts of the game. Each function calls the install functions of many folders. Their order is the order in which
// the services are initialised.
#pragma once

namespace platform {
class Scope;
}

namespace client {

// Registers all types that files may use.
void RegisterGameComponents();
// Installs everything that exists as long as the application.
void InstallGlobal(platform::Scope& global);
// Appends the observers of the engine's answers. InstallGlobal calls this.
void AppendObservers(platform::Scope& global);
// Installs everything that exists as long as a run is open. The scope must have its ActiveGameStatus already.
void InstallRun(platform::Scope& run);

}  // namespace client
