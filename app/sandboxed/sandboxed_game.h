// The game among stand-ins for all that lies outside: the stand-in server, unless the settings name a real one, and
// simulated services, which write journal.jsonl into the home. All of them can be had from the global scope.
#pragma once

#include "platform/host/host.h"

namespace app {

enum class Tutorial : bool { LeftOut, Played };
// Those of assets/sandbox/messages. Left out, live operations send only what they are told to.
enum class SampleMessages : bool { LeftOut, Sent };

// The server and the journal outlast the game's restarts.
platform::Game SandboxedGame(Tutorial tutorial = Tutorial::Played, SampleMessages samples = SampleMessages::LeftOut);

}  // namespace app
