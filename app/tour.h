// The robot's tour, with a hand behind the stage for what a player cannot bring about.
#pragma once

#include <string>

namespace robot {
class Robot;
}

namespace app {

// Of a sandboxed game at its first start. Leaves pictures and texts.txt, and throws if a scene has no picture.
void TourEveryScene(robot::Robot& player, const std::string& folder);

}  // namespace app
