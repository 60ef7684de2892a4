/*
 * Declares the registration of these screens and their installation into given scopes.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterHeroScreens();
void InstallHeroCenterTab(platform::Scope& global);
void InstallHeroCenter(platform::Scope& run);

}  // namespace client
