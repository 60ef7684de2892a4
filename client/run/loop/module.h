// The flow of a run: its main loop, the spin, and the change from one run to the next.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunLoop();
// Must be installed last, because the loop starts as soon as it is initialised.
void InstallRunLoop(platform::Scope& run);

}  // namespace client
