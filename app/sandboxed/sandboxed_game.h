// The game with stand-ins for everything outside: the stand-in server, unless the settings name a real one, and
// simulated services, which write journal.jsonl into the home. The global scope has all of them.
#pragma once

#include "platform/host/host.h"

namespace app {

enum class Tutorial : bool { LeftOut, Played };
// Whether live operations send the messages of assets/sandbox/messages. If they are left out, only messages that a test
// or the tour asks for are sent.
enum class SampleMessages : bool { LeftOut, Sent };

// The server and the journal stay when the game restarts.
platform::Game SandboxedGame(Tutorial tutorial = Tutorial::Played, SampleMessages samples = SampleMessages::LeftOut);

}  // namespace app
