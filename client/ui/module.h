#pragma once

namespace platform {
class Scope;
}

namespace client {

// The components of client/ui.
void RegisterToolkit();
void InstallToolkit(platform::Scope& global);
// What tiles and descriptions need; it reads content and the player.
void InstallItemPresentation(platform::Scope& global);

}  // namespace client
