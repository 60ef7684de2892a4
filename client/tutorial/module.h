#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterTutorial();
// After the handlers whose place it takes in the tutorial's world.
void InstallTutorial(platform::Scope& run);

}  // namespace client
