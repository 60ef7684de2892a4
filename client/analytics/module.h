#pragma once

namespace platform {
class Scope;
}

namespace client {

// Registers the components of this folder, so that scene files can use them.
void RegisterAnalytics();
void InstallAnalytics(platform::Scope& global);

}  // namespace client
