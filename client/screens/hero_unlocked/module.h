#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterHeroUnlocked();
void InstallHeroUnlockedGreeter(platform::Scope& run);

}  // namespace client
