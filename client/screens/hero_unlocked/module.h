#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterHeroUnlocked();
void InstallNewHeroInvitation(platform::Scope& run);

}  // namespace client
