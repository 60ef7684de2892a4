#pragma once

namespace platform {
class Scope;
}

namespace client {

// The components of this folder, for files to name.
void RegisterAnalytics();
void InstallAnalytics(platform::Scope& global);

}  // namespace client
