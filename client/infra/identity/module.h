#pragma once

namespace platform {
class Scope;
}

namespace client {

// Installs into the application's scope. That must have the user card, the testers' override of ids and attribution.
// The two services of platform/services/sign_in.h are optional.
void InstallIdentity(platform::Scope& scope);

}  // namespace client
