/*
 * Declares the set-up functions of reporting; Scope needs no full definition.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterReporting();
void InstallReporting(platform::Scope& global);
void InstallRunReporting(platform::Scope& run);

}  // namespace client
