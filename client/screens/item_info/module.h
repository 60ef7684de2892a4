#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterItemInformation();
// Installs the interfaces through which lower folders open these popups.
void InstallItemInformation(platform::Scope& global);
void InstallBoardInformation(platform::Scope& run);

}  // namespace client
