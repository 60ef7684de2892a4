/*
 * Declares the settings' entry points; a reference needs `Scope` only declared.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterSettings();
void InstallSettings(platform::Scope& global);

}  // namespace client
