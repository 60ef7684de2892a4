#pragma once

namespace platform {
class Scope;
}

namespace client {

// Also registers the items on the board.
void RegisterBoard();
void InstallBoard(platform::Scope& run);

}  // namespace client
