/*
 * Declares a registration without arguments and an installation into a scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterStage();
void InstallStage(platform::Scope& run);

}  // namespace client
