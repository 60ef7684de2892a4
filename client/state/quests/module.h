#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallQuestState(platform::Scope& global);

}  // namespace client
