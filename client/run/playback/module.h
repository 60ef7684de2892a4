#pragma once

namespace platform {
class Scope;
}

namespace client {

// The handlers of the events that happen on the board.
void InstallPlayback(platform::Scope& run);

}  // namespace client
