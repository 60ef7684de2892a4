#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallEquipment(platform::Scope& global);

}  // namespace client
