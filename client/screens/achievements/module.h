#pragma once

namespace client {

void RegisterAchievementScreens();

}  // namespace client
