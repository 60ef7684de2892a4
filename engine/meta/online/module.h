// The engine's half of everything that talks to a server.
#pragma once

namespace platform {
class Container;
}

namespace engine {

void RegisterOnlineTypes();

// Those that hear signals have their places among the receivers of engine/meta.
void RegisterOnlineServices(platform::Container& container);

}  // namespace engine
