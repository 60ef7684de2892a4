/*
 * Declares the setup function for the bars' requests.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallBarRequests(platform::Scope& global);

}  // namespace client
