// The game in a window. Without a display, the robot plays instead.
#include <iostream>

#include "app/arguments.h"
#include "app/sandboxed/sandboxed_game.h"
#include "app/schemas.h"
#include "client/analytics/debug/console_log.h"
#include "client/showcase/showcase.h"
#include "platform/core/random.h"
#include "platform/host/desktop.h"
#include "robot/autoplay.h"

namespace {

// Raw text, printed as it stands, so line breaks and indents here are those that the player sees.
constexpr std::string_view Usage = R"(usage: ./play [options]
  --home DIR   where saves and journals live, in place of your data folder
  --seed N     in a new home, the same number deals the same game
  --offline    without a network
  --showcase   the kit that screens are made of, in place of the game
  --schemas D  writes the schemas by which editors check content and scenes into a folder, and ends
)";

// The home is empty, so the robot doesn't change the player's save.
void LetTheRobotPlay(const app::Arguments& arguments) {
  std::cout << "There is no display, so the robot plays a run." << std::endl;
  // Without --seed the number is 1, so the robot's run starts from the same seed each time. A
  // negative number wraps round: -1 becomes 4294967295.
  robot::Robot player(app::SandboxedGame(app::Tutorial::LeftOut),
                      {.Launch = {"", arguments.Has("--offline")},
                       .Seed = static_cast<std::uint32_t>(arguments.Number("--seed").value_or(1))});
  robot::Autoplay(player, &std::cout).Runs(1);
  player.Quit();
}

// The order of the checks matters: writing schemas needs neither a display nor a game, so it comes
// first and also works on a machine without a screen.
void Play(const app::Arguments& arguments) {
  if (const auto folder = arguments.Text("--schemas")) return app::WriteSchemas(*folder);
  if (!platform::Window::HasDisplay()) return LetTheRobotPlay(arguments);
  const client::ConsoleLog console(std::cerr);
  const bool isShowcase = arguments.Has("--showcase");
  platform::Game game =
      isShowcase ? client::Showcase() : app::SandboxedGame(app::Tutorial::Played, app::SampleMessages::Sent);
  if (const std::optional<int> seed = arguments.Number("--seed")) {
    // The old Start is copied into the new one before the assignment replaces it, so the call
    // below reaches the original and not itself. Seeding comes first, so that what the start draws
    // at random already follows the seed.
    game.Start = [seed, start = game.Start](const platform::Launch& launch) {
      platform::Random::Seed(static_cast<std::uint64_t>(*seed));
      start(launch);
    };
  }
  // A given --home wins in both cases. Without one, the showcase gets an empty home and the game
  // its own data folder.
  const std::string home = arguments.Text("--home").value_or(isShowcase ? "" : platform::DefaultHome("quillmere"));
  platform::Desktop desktop(game, {.Home = home, .IsOffline = arguments.Has("--offline")});
  while (desktop.RunFrame()) {
  }
}

}  // namespace

int main(int argc, char** argv) {
  // The program's own name is skipped. The first list has the options that stand alone, the second
  // those that take a value; an option that Play asks for belongs in one of them.
  return app::Run(Usage, {argv + 1, argv + argc}, {"--offline", "--showcase"}, {"--home", "--seed", "--schemas"}, Play);
}
