// The robot's tour of all scenes. Scenes that play can't reach are opened directly.
#pragma once

#include <string>

namespace robot {
class Robot;
}

namespace app {

// The game must be a sandboxed one at its first start. Writes the pictures and texts.txt, and throws if a scene has no
// picture.
void TourEveryScene(robot::Robot& player, const std::string& folder);

}  // namespace app
