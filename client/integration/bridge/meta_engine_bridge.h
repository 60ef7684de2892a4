// The client's implementation of IMetaEngineBridge. Other code must use only that interface.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallMetaEngineBridge(platform::Scope& global);

}  // namespace client
