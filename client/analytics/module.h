#pragma once

namespace client {

// The components of this folder, for files to name.
void RegisterAnalytics();

}  // namespace client
