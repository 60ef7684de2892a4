// Live operations: the session with their service, the inbox, and the messages that need no screen of their own.
#pragma once

namespace platform {
class Scope;
}

namespace client {

// Before reporting, since its provider of analytics comes first.
void InstallLiveOps(platform::Scope& global);
void InstallRunLiveOps(platform::Scope& run);

}  // namespace client
