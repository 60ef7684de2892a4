// Classes that all parts of a run use.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunMachine();
void InstallRunMachine(platform::Scope& run);

}  // namespace client
