#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterQuestScreens();
void InstallQuestScreens(platform::Scope& run);

}  // namespace client
