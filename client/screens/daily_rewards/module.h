#pragma once

namespace client {

void RegisterDailyRewards();

}  // namespace client
