/*
 * Declares two free functions for the picker's setup.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterPicker();
void InstallPicker(platform::Scope& run);

}  // namespace client
