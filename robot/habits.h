// What the robot knows of the game: for each screen, what a player who wants to get on would tap.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace robot {

struct Habit {
  std::string_view Scene;
  // Names of nodes, or texts: the first that can be tapped, and of several with that name any. "a|b" is either.
  std::vector<std::string_view> Taps;
  // Tapped before those by who lets no advert and no offer pass.
  std::vector<std::string_view> Offers = {};
};

struct Errand {
  std::string_view Start;  // tapped on the board; habits lead back
  // Only on this errand, and under every popup.
  Habit There = {};
  std::string_view Shortcut = {};  // tapped once on arrival
};

struct Byway {
  std::string_view Start;
  std::string Script;  // in the words of tour.h
};

// The first whose scene offers one of its taps counts, so popups stand before what they cover.
std::span<const Habit> Habits();
// The texts that are worth a line in the report of a run.
std::span<const std::string_view> Headlines();
// After each run, as far as they are unlocked.
std::span<const Errand> Errands();
// Taken where a run comes by their start for the first time, and back to there.
std::span<const Byway> Byways();
// Scripts that lead from a board that waits for its spin to a scene that no run comes by, and back, in the words of
// tour.h.
std::span<const std::string> Detours();
// One of them loads a seasoned player in the testers' console, which has to be set up for this code.
inline constexpr std::string_view ConsoleCodeOfTours = "tour";

}  // namespace robot
