#pragma once

namespace platform {
class Scope;
}

namespace client {

// The components of client/ui.
void RegisterToolkit();
void InstallToolkit(platform::Scope& global);

}  // namespace client
