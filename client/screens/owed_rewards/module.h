#pragma once

namespace client {

void RegisterOwedRewards();

}  // namespace client
