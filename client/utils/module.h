#pragma once

namespace client {

// Registers the components, assets and animator marks of client/utils.
void RegisterClientUtilities();

}  // namespace client
