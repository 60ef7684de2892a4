// What the game does in place of features that aren't built yet: they are locked or hidden, or decline at once. Each
// goes with the arrival of its feature, and this file with the last.
#include "client/startup/composition.h"
#include "platform/container/scope.h"

namespace client {

void InstallGlobalProvisions(platform::Scope&) {}

void InstallRunProvisions(platform::Scope&) {}

}  // namespace client
