// All that the game consists of.
#pragma once

namespace platform {
class Scope;
}

namespace client {

// Registers all types that files may use.
void RegisterGameComponents();
// Installs everything that exists as long as the application.
void InstallGlobal(platform::Scope& global);
// Installs everything that exists as long as a run is open. The scope must have its ActiveGameStatus already.
void InstallRun(platform::Scope& run);

}  // namespace client
