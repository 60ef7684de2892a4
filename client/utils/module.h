#pragma once

namespace client {

// The components, assets and animator marks of client/utils.
void RegisterUtilityComponents();

}  // namespace client
