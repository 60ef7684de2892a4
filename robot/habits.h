// What the robot knows of the game: for each screen, what a player who wants to get on would tap.
#pragma once

#include <span>
#include <string_view>
#include <vector>

namespace robot {

struct Habit {
  std::string_view Scene;
  // Names of nodes: the first that can be tapped, and of several with that name any.
  std::vector<std::string_view> Taps;
};

// The first whose scene offers one of its taps counts, so popups stand before what they cover.
std::span<const Habit> Habits();
// Scripts that lead from a board that waits for its spin to a scene that no run comes by, and back. `look` takes the
// picture.
std::span<const std::string_view> Detours();

}  // namespace robot
