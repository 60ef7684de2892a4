// The engine's services that talk to servers.
#pragma once

namespace platform {
class Container;
}

namespace engine {

void RegisterOnlineTypes();

// Services that receive signals are also listed among the receivers of engine/meta.
void RegisterOnlineServices(platform::Container& container);

}  // namespace engine
