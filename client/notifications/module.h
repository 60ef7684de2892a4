#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallNotifications(platform::Scope& run);

}  // namespace client
