#pragma once

namespace platform {
class Scope;
}

namespace client {

// With the items that it holds.
void RegisterBoard();
void InstallBoard(platform::Scope& run);

}  // namespace client
