// The robot on the command line.
#include "robot/robot.h"

#include <fmt/format.h>

#include <filesystem>
#include <iostream>

#include "app/arguments.h"
#include "app/sandboxed/sandboxed_game.h"
#include "app/seasoned_player.h"
#include "app/tour.h"
#include "client/showcase/showcase.h"
#include "platform/ui/renderer.h"
#include "robot/autoplay.h"
#include "robot/screen_watch.h"
#include "robot/script.h"

namespace {

// The text ends with an open list, because main appends the help of the script commands to it.
constexpr std::string_view Usage = R"(usage: tools/robot [options] < script
  --home DIR   where saves and journals live; without it nothing is kept
  --seed N     the same number gives the same game
  --offline    without a network
  --height N   of the screen, which is 1080 wide: 1920, the least, to 2500
  --language L such as Spanish; scripts stay in English
  --showcase   the kit that screens are made of, in place of the game
A new home begins with the tutorial, whose lessons cover the menu for a dozen spins. Instead it can be given
  --no-tutorial  a newcomer's first run, with most of the menu still locked; needed whenever that home is opened
  --seasoned     a player of level 6, who has most relics, 2,500 gems and the whole menu
  --watch DIR  tells, with a picture, of all that comes to rest hidden or too small to be read
In place of a script:
  --runs N     plays whole runs, and prints a line for each stage
  --monkey N   so many random taps and drags
  --tour DIR   saves a picture of every scene and what can be read there, and fails if it misses one
A script has a command a line:
)";

// The first option found wins, in the order runs, monkey, tour: with both --runs 3 and --monkey
// 50, only the three runs are played. The script is read from standard input only if none of them
// is given.
void Follow(const app::Arguments& arguments, robot::Robot& player) {
  player.Wait(0.1f);
  if (const auto runs = arguments.Number("--runs")) return robot::Autoplay(player, &std::cout).Runs(*runs);
  if (const auto moves = arguments.Number("--monkey")) return player.Monkey(*moves);
  if (const auto folder = arguments.Text("--tour")) return app::TourEveryScene(player, *folder);
  robot::RunScript(player, std::cin, std::cout);
}

// The showcase is returned before the other options are looked at, so --no-tutorial and --seasoned
// change nothing there.
platform::Game GameFor(const app::Arguments& arguments) {
  if (arguments.Has("--showcase")) return client::Showcase();
  const auto tutorial = arguments.Has("--no-tutorial") ? app::Tutorial::LeftOut : app::Tutorial::Played;
  platform::Game game = app::SandboxedGame(tutorial, app::SampleMessages::Sent);
  // The seasoned save is put in by wrapping the game's Start, so it composes with either choice of
  // tutorial.
  return arguments.Has("--seasoned") ? app::WithSeasonedPlayer(std::move(game)) : game;
}

// Returns what looks for hidden or illegible things after each frame, if `--watch` is given.
std::function<void()> WatchFor(const app::Arguments& arguments) {
  const auto folder = arguments.Text("--watch");
  // An empty function stands for no watch.
  if (!folder) return {};
  // The folder must exist before the first picture is saved. One that is there already does no
  // harm.
  std::filesystem::create_directories(*folder);
  // The watch is made once and lives inside the returned function, so what it remembers lasts from
  // frame to frame. The folder is copied in, because the local one ends with this call. Both
  // lambdas are mutable, since looking and counting change what they hold.
  return [watch = robot::ScreenWatch([folder = *folder, pictures = 0](const auto& faults) mutable {
            // The count rises before it is used, so the pictures are 1.png, 2.png and so on, and
            // it starts again with each launch. Faults reported together share one picture.
            const std::string picture = fmt::format("{}/{}.png", folder, ++pictures);
            platform::Renderer::Capture(0.5f)->SavePng(picture);
            for (const std::string& fault : faults) std::cout << picture << ": " << fault << std::endl;
          })]() mutable { watch.Look(); };
}

void Play(const app::Arguments& arguments) {
  const std::string home = arguments.Text("--home").value_or("");
  // Defaults are filled in here: seed 1, the least height, and an empty language. An empty home
  // means that nothing is kept.
  robot::Robot player(GameFor(arguments), {.Launch = {home, arguments.Has("--offline")},
                                           .Seed = static_cast<std::uint32_t>(arguments.Number("--seed").value_or(1)),
                                           .Height = static_cast<int>(arguments.Number("--height").value_or(1920)),
                                           .Language = arguments.Text("--language").value_or(""),
                                           .AfterFrame = WatchFor(arguments)});
  // Quitting is inside the block too, so a failure while the game closes is handled like one in
  // the script. Only a platform::Exception is caught; others pass through as they are.
  try {
    Follow(arguments, player);
    player.Quit();
  } catch (const platform::Exception& failure) {
    // A player that has ended has no screen left to take a picture of, so the failure goes on
    // unchanged.
    if (player.HasEnded()) throw;
    // The picture goes into the home if there is one, otherwise into the system's temporary
    // folder.
    const std::string picture =
        (home.empty() ? std::filesystem::temp_directory_path().string() : home) + "/robot_failure.png";
    // This has to come before the throw, which destroys the player on its way out.
    player.Shot(picture);
    throw robot::Failure(failure.Message() + "\nThe screen is in " + picture);
  }
}

}  // namespace

int main(int argc, char** argv) {
  // Usage is a view and can't be appended to, so it is copied into a string first. The two lists
  // cover the options that Play and its helpers ask for: those that stand alone, then those with a
  // value.
  return app::Run(std::string(Usage).append(robot::CommandsHelp), {argv + 1, argv + argc},
                  {"--offline", "--showcase", "--no-tutorial", "--seasoned"},
                  {"--home", "--seed", "--height", "--language", "--runs", "--monkey", "--tour", "--watch"}, Play);
}
