#pragma once

namespace platform {
class Container;
}

namespace client {

// Globally.
void InstallContent(platform::Container& container);

}  // namespace client
