#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterStageEndScreens();
void InstallStageEndScreens(platform::Scope& run);

}  // namespace client
