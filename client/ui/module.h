#pragma once

namespace platform {
class Scope;
}

namespace client {

// Registers the components of client/ui.
void RegisterToolkit();
void InstallToolkit(platform::Scope& global);
// Installs the services for tiles and descriptions, which use the content and the player's data.
void InstallItemPresentation(platform::Scope& global);

}  // namespace client
