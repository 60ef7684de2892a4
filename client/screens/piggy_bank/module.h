#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterPiggyBankScreens();
void InstallPiggyBankGreeting(platform::Scope& run);

}  // namespace client
