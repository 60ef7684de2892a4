/*
 * Takes one town's devices through their visits on a single clock that runs on from each visit to
 * the next. Enter moves it forward and hands it to the game through a file, and Leave takes over
 * the time that the game has reached.
 */
#include "tests/endurance/town.h"

#include <array>
#include <fstream>

#include "sandbox/server/stand_in_server.h"

namespace endurance {

Town::Town(std::uint32_t seed)
    : _seed(seed), _dice(seed), _game(app::SandboxedGame(app::Tutorial::LeftOut, app::SampleMessages::Sent)) {
  // This must be the first game to start, or the server's data would end up in a player's home.
  robot::Robot(_game, {.Launch = {_townHall.Path}}).Quit();
}

client::GamePlayer Town::Enter(const std::string& home) {
  _now += platform::TimeSpan::FromHours(std::array{0.1, 3.0, 24.0}[Draw(3)]);
  std::ofstream(home + "/robot_clock") << _now.Ticks();
  // A town with seed 7 gives its first two visits the seeds 1007 and 2007.
  return client::GamePlayer(_game, {.Launch = {home}, .Seed = _seed + 1000 * ++_visits, .FramesASecond = 20});
}

void Town::SignIn(client::GamePlayer& player, const char* name) {
  player.Play(0);
  player.Tap("topBarSettingButton");
  player.Wait(1);
  if (player.CanTap("signInButton")) {
    for (const char* const button : {"signInButton", "socialButton", "typed"}) player.Tap(button);
    player.Type(name);
    player.Wait(0.1f);
    player.Tap("Agree");
    player.Wait(5);
    Count("sign-ins");
  }
  player.Play(0);
}

void Town::PutAwayAndBack(client::GamePlayer& player) {
  player.Play(0);
  player.Pause();
  player.Resume();
  player.Wait(5);
}

void Town::Leave(client::GamePlayer& player) {
  player.Get<sandbox::StandInServer>().SetCondition(sandbox::ServerCondition::Sound);
  _now = platform::Application::Loop().UtcNow();
  player.Quit();
}

}  // namespace endurance
