#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterJackpot();
void InstallBoardRewards(platform::Scope& run);

}  // namespace client
