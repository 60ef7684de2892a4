#pragma once

namespace client {

void RegisterRevive();

}  // namespace client
