// What the robot knows of the game: for each screen, what a player who wants to get on would tap.
#pragma once

#include <span>
#include <string_view>
#include <vector>

namespace robot {

struct Habit {
  std::string_view Scene;
  // Names of nodes, or texts: the first that can be tapped, and of several with that name any. "a|b" is either.
  std::vector<std::string_view> Taps;
};

// The first whose scene offers one of its taps counts, so popups stand before what they cover.
std::span<const Habit> Habits();
// The texts that are worth a line in the report of a run.
std::span<const std::string_view> Headlines();
// What is tapped on the board after each run, once it is unlocked; habits go on from there.
std::span<const std::string_view> Errands();
// Scripts that lead from a board that waits for its spin to a scene that no run comes by, and back. `look` takes the
// picture, and `look NAME` one of what is no scene of its own.
std::span<const std::string_view> Detours();

}  // namespace robot
