#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterConnectionScreens();
void InstallConnectionScreens(platform::Scope& global);

}  // namespace client
