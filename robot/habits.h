// What the robot knows of the game: for each screen, what a player who wants to get on would tap.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace robot {

struct Habit {
  std::string_view Scene;
  // Names of nodes, or texts. The first that can be tapped is tapped, or any one of several with the same name. "a|b"
  // means either.
  std::vector<std::string_view> Taps;
  // These are tapped before the others if the robot takes adverts and offers.
  std::vector<std::string_view> Offers = {};
};

struct Errand {
  std::string_view Start;  // tapped on the board; habits lead back to it
  // This habit applies only during the errand, and after those of popups.
  Habit There = {};
  std::string_view Shortcut = {};  // tapped once when the errand's page has opened
};

struct Byway {
  std::string_view Start;
  std::string Script;  // uses the commands of tour.h
};

// The first habit with something to tap in its scene counts, so popups stand before the pages that they cover.
std::span<const Habit> Habits();
// Texts that the report of a run mentions when they appear.
std::span<const std::string_view> Headlines();
// Done after each run, if they are unlocked.
std::span<const Errand> Errands();
// A byway is taken when a run reaches its start for the first time. Its script leads back to there.
std::span<const Byway> Byways();
// Each script leads from a board that is ready to spin to a scene that no run reaches, and back. They use the commands
// of tour.h.
std::span<const std::string> Detours();
// One detour loads a seasoned player in the testers' console, which must be set up with this code.
inline constexpr std::string_view ConsoleCodeOfTours = "tour";

}  // namespace robot
