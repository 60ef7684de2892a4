#pragma once

namespace client {

// The components, assets and animator marks of client/utils.
void RegisterClientUtilities();

}  // namespace client
