/*
 * Declares functions that register the account screens and their services.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterAccountScreens();
void InstallAccountScreens(platform::Scope& global);
void InstallRatingQuestion(platform::Scope& run);

}  // namespace client
