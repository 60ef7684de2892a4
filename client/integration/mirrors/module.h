#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallPlayerMirror(platform::Scope& global);
// The mirrors start with the scope's ActiveGameStatus.
void InstallRunMirrors(platform::Scope& run);

}  // namespace client
