#pragma once

namespace client {

void RegisterLibrary();

}  // namespace client
