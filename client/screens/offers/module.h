#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterOffers();
void InstallOffers(platform::Scope& global);
void InstallOffersOfTheRun(platform::Scope& run);

}  // namespace client
