/*
 * Declares two functions for interstitials; Scope is only forward-declared to keep includes light.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterInterstitials();
void InstallInterstitials(platform::Scope& global);

}  // namespace client
