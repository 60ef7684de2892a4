#pragma once

namespace platform {
class Scope;
}

namespace client {

// The engine's types, and the assets of these folders.
void RegisterEngineIntegration();

// The clock, the player's ids, the engine with its store, and the way to it. The player's mirror is not among them.
void InstallEngine(platform::Scope& global);
void InstallRunBridge(platform::Scope& run);

}  // namespace client
