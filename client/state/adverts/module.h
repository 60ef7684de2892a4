/*
 * Declares the setup functions for adverts, with Scope only forward declared.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterAdverts();
void InstallAdverts(platform::Scope& global);

}  // namespace client
