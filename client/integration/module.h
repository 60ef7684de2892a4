#pragma once

namespace platform {
class Scope;
}

namespace client {

// Registers the engine's types, and the assets of these folders.
void RegisterEngineIntegration();

// Installs the clock, the player's ids, the engine with its store, and the bridges to it, but not the player's mirror.
void InstallEngine(platform::Scope& global);
void InstallRunBridge(platform::Scope& run);

}  // namespace client
