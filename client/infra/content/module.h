#pragma once

namespace platform {
class Container;
}

namespace client {

// Lets the validation of all files look at content too. The engine's types must be registered.
void RegisterContent();
// Globally.
void InstallContent(platform::Container& container);

}  // namespace client
