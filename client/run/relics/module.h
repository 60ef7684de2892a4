// The relics of a run: their panel, the moment before one is picked, and the news of a slot that has opened.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunRelics();
void InstallRunRelics(platform::Scope& run);

}  // namespace client
