#pragma once

namespace client {

void RegisterLoginStreakScreens();

}  // namespace client
