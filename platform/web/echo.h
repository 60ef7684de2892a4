// Sends an ICMP echo request over IPv4, which is the smallest request in a network.
#pragma once

#include <string>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"

namespace platform {

class MainLoop;

// `host` is a name or an address. Returns true if it answers. Returns false if it cannot be asked: it is unknown, there
// is no route to it, or the system doesn't allow this program to send echo requests. If there is no answer, the task
// continues until the token cancels it.
Task<bool> SendEcho(MainLoop& loop, std::string host, CancellationToken token);

}  // namespace platform
