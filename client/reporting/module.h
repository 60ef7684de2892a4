#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterReporting();
// Gives every event its context, so it comes after InstallAnalytics.
void InstallReporting(platform::Scope& global);
void InstallRunReporting(platform::Scope& run);

}  // namespace client
