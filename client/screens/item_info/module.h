#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterItemInformation();
// What lower folders open these popups through.
void InstallItemInformation(platform::Scope& global);
void InstallBoardInformation(platform::Scope& run);

}  // namespace client
