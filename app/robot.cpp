// The robot on the command line.
#include "robot/robot.h"

#include <charconv>
#include <filesystem>
#include <iostream>
#include <span>

#include "app/sandboxed/sandboxed_game.h"
#include "client/showcase/showcase.h"
#include "robot/script.h"

namespace {

constexpr std::string_view Usage = R"(usage: tools/robot [options] < script
  --home DIR   where saves and journals live; without it nothing is kept
  --seed N     the same number gives the same game
  --offline    without a network
  --showcase   plays the kit in place of the game
  --monkey N   so many random taps and drags, in place of a script
A script has a command a line:
)";

struct Arguments {
  robot::Options Options;
  std::optional<int> MonkeyMoves;
  bool IsShowcase = false;
};

std::optional<Arguments> Parse(std::span<char*> words) {
  Arguments parsed;
  for (auto word = words.begin(); word != words.end(); ++word) {
    const std::string_view name = *word;
    if (name == "--offline") {
      parsed.Options.Launch.IsOffline = true;
      continue;
    }
    if (name == "--showcase") {
      parsed.IsShowcase = true;
      continue;
    }
    if (++word == words.end()) return std::nullopt;
    const std::string_view value = *word;
    int number = -1;
    const bool isNumber = std::from_chars(value.begin(), value.end(), number).ptr == value.end() && number >= 0;
    if (name == "--home") {
      parsed.Options.Launch.Home = value;
    } else if (name == "--seed" && isNumber) {
      parsed.Options.Seed = static_cast<std::uint32_t>(number);
    } else if (name == "--monkey" && isNumber) {
      parsed.MonkeyMoves = number;
    } else {
      return std::nullopt;
    }
  }
  return parsed;
}

bool Play(const Arguments& arguments) {
  robot::Robot player(arguments.IsShowcase ? client::Showcase() : app::SandboxedGame(), arguments.Options);
  try {
    player.Wait(0.1f);
    if (arguments.MonkeyMoves) {
      player.Monkey(*arguments.MonkeyMoves);
    } else {
      robot::RunScript(player, std::cin, std::cout);
    }
    player.Quit();
    return true;
  } catch (const platform::Exception& failure) {
    std::cerr << failure.Message() << '\n';
    if (player.HasEnded()) return false;
    const std::string& home = arguments.Options.Launch.Home;
    const std::string picture =
        (home.empty() ? std::filesystem::temp_directory_path().string() : home) + "/robot_failure.png";
    player.Shot(picture);
    std::cerr << "The screen is in " << picture << '\n';
    return false;
  }
}

}  // namespace

int main(int argc, char** argv) {
  const std::optional<Arguments> arguments = Parse({argv + 1, argv + argc});
  if (!arguments) {
    std::cerr << Usage << robot::CommandsHelp;
    return 2;
  }
  try {
    return Play(*arguments) ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
