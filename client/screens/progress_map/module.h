/*
 * Entry points that hook the progress map's parts into the client.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterProgressMapScreens();
void InstallProgressMapTab(platform::Scope& global);
void InstallRetentionStep(platform::Scope& run);

}  // namespace client
