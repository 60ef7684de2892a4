/*
 * Declares three entry points for the season pass; two take a scope by reference, so a forward
 * declaration of it suffices.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterSeasonPassScreens();
void InstallSeasonPassTab(platform::Scope& global);
void InstallSeasonPassEnd(platform::Scope& run);

}  // namespace client
