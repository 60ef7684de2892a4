#pragma once

namespace client {

void RegisterRewardScreens();

}  // namespace client
