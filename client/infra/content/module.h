#pragma once

namespace platform {
class Container;
}

namespace client {

// Adds content to the validation of all files. The engine's types must be registered before.
void RegisterContent();
// Installs into the global container.
void InstallContent(platform::Container& container);

}  // namespace client
