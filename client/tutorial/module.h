#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterTutorial();
// Must be installed after the toolkit, because it replaces the toolkit's ScenesController.
void InstallTutorial(platform::Scope& global);

}  // namespace client
