/*
 * Declares two functions for the bars, and only names the scope because it is passed by reference.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterBars();
void InstallBars(platform::Scope& run);

}  // namespace client
