#pragma once

namespace client {

void RegisterConsole();

}  // namespace client
