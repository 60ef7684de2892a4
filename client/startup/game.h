// The whole game, which the app's window or the robot can run. It uses the outside world only through the interfaces of
// platform/services and platform/web.
#pragma once

#include <functional>

#include "platform/host/host.h"

namespace platform {
class Scope;
}

namespace client {

struct ServiceSettings;

// Called at every start. Binds the implementations of these interfaces, which must exist until the application has
// ended. It may also change the settings.
using Outside = std::function<void(platform::Scope& global, ServiceSettings& settings, const platform::Launch& launch)>;

platform::Game Quillmere(Outside outside);

}  // namespace client
