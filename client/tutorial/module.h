#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterTutorial();
// After the toolkit, whose ScenesController it replaces.
void InstallTutorial(platform::Scope& global);

}  // namespace client
