// What all who take part in a run build on.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunMachine();
void InstallRunMachine(platform::Scope& run);

}  // namespace client
