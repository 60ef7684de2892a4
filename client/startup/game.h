// The whole game, for a window or the robot to run. It knows the outside world only by the interfaces of
// platform/services and platform/web.
#pragma once

#include <functional>

#include "platform/host/host.h"

namespace platform {
class Scope;
}

namespace client {

struct ServiceSettings;

// At every start: binds those interfaces, which must last until the application has ended, and may change the settings.
using Outside = std::function<void(platform::Scope& global, ServiceSettings& settings, const platform::Launch& launch)>;

platform::Game Quillmere(Outside outside);

}  // namespace client
