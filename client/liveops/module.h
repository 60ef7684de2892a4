// Live operations: the session with their service, the inbox, messages that change settings, and the popups of offers.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterLiveOps();
// Must be installed before reporting, because its provider of analytics must be the first.
void InstallLiveOps(platform::Scope& global);
void InstallRunLiveOps(platform::Scope& run);

}  // namespace client
