// What the game is made of. Each of these is a list of calls into the folders, in the order in which their services are
// initialised.
#pragma once

namespace platform {
class Scope;
}

namespace client {

// All that files may name.
void RegisterGameComponents();
// What lasts as long as the application.
void InstallGlobal(platform::Scope& global);
// Who hears of the engine's answers; a part of the above.
void AppendObservers(platform::Scope& global);
// What lasts as long as a run is on the screen. The scope has its ActiveGameStatus already.
void InstallRun(platform::Scope& run);

}  // namespace client
