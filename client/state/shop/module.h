/*
 * Declares the shop state's installer; a reference needs `Scope` only declared.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallShopState(platform::Scope& global);

}  // namespace client
