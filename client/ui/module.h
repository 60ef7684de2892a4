#pragma once

namespace client {

// The components of client/ui.
void RegisterToolkit();

}  // namespace client
