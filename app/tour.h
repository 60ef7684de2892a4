// The robot's tour, with a hand behind the stage for what a player cannot bring about.
#pragma once

#include <string>

namespace robot {
class Robot;
}

namespace app {

// Of a sandboxed game at its first start. Throws if a scene is left without a picture.
void TourEveryScene(robot::Robot& player, const std::string& folder);

}  // namespace app
