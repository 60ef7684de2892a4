/*
 * Declares the shop's registration and its installation into a scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterMidRunShop();
void InstallMidRunShop(platform::Scope& run);

}  // namespace client
