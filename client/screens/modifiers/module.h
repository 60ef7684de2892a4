#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterModifierScreens();
void InstallModifiers(platform::Scope& run);

}  // namespace client
