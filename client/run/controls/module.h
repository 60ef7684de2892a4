// The spin button and its two neighbours: the stake, and the auto spin.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunControls();
void InstallRunControls(platform::Scope& run);

}  // namespace client
