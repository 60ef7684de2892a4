#pragma once

namespace platform {
class Scope;
}

namespace client {

// In the application's scope. It needs the user card, the developer's override of ids and attribution; the two
// services of platform/services/sign_in.h may be missing.
void InstallIdentity(platform::Scope& scope);

}  // namespace client
