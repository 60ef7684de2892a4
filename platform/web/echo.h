// The smallest question that a network can be asked: an ICMP echo, over IPv4.
#pragma once

#include <string>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"

namespace platform {

class MainLoop;

// True when the host, a name or an address, answers. False when it cannot be asked: it is unknown, there is no route to
// it, or the system allows this program no echoes. Silence lasts until the token cancels the task.
Task<bool> SendEcho(MainLoop& loop, std::string host, CancellationToken token);

}  // namespace platform
