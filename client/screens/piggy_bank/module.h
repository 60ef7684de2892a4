/*
 * Declares two functions for the piggy bank's screens.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterPiggyBankScreens();
void InstallPiggyBankStep(platform::Scope& run);

}  // namespace client
