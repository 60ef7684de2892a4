#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterShopCurrency();
void InstallShopCurrency(platform::Scope& run);

}  // namespace client
