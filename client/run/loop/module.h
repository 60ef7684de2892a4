// What drives a run: its main loop, the spin, and the step from one run to the next.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunLoop();
// Last of all, since the loop begins as it is initialised.
void InstallRunLoop(platform::Scope& run);

}  // namespace client
