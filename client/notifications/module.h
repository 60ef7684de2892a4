#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterNotifications();
void InstallGlobalNotifications(platform::Scope& global);
void InstallNotifications(platform::Scope& run);
void InstallCompensationStep(platform::Scope& run);

}  // namespace client
