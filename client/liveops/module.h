// Live operations: the session with their service, the inbox, the messages that change settings, and the popups of
// offers.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterLiveOps();
// Before reporting, since its provider of analytics comes first.
void InstallLiveOps(platform::Scope& global);
void InstallRunLiveOps(platform::Scope& run);

}  // namespace client
