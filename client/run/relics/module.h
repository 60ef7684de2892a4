// The relics of a run: their panel, what happens before a relic is picked, and the announcement of unlocked slots.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunRelics();
void InstallRunRelics(platform::Scope& run);

}  // namespace client
