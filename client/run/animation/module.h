/*
 * Declares how symbol animations are registered and installed in a run.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterSymbolAnimations();
void InstallSymbolAnimations(platform::Scope& run);

}  // namespace client
