/*
 * Declares the store's installer, which needs no more than Scope's name.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallStore(platform::Scope& global);

}  // namespace client
