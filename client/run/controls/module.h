// The spin button and its two neighbours: the stake, and the auto spin.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunControls();
// After the picker's handler, whose place the auto spin takes while it is on.
void InstallRunControls(platform::Scope& run);

}  // namespace client
