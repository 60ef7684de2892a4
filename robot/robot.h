// Plays the real game through its screen, without a window, on a clock that jumps from frame to frame:
//
//   Robot player(game);
//   player.Tap("Continue");
//   player.Until("3 spins left");
//
// It uses only what a player can see, and taps through the real input path, with the press and the release in different
// frames. No clock moves while the game does work in the background. If a step is impossible, the game logs an error,
// or there is nothing to tap for a minute, it throws a Failure.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/log.h"
#include "platform/core/seeded_guids.h"
#include "platform/host/host.h"

namespace platform {
class Node;
}

namespace robot {

class Failure : public platform::Exception {
 public:
  using Exception::Exception;
};

struct Options {
  platform::Launch Launch = {};
  // Fixes the client's random numbers, its new ids and, in a new home, the date.
  std::uint32_t Seed = 1;
  // The height of the screen, whose width is always 1080. On screens less tall than 9:16, such as tablets, the game
  // adds a frame beside itself.
  int Height = 1920;
  int FramesASecond = 50;
  // The language's English name. It replaces the one that the player has chosen.
  std::string Language = {};
  // Names of scenes or nodes that can always be tapped. They don't count as a sign that the game goes on.
  std::vector<std::string> Furniture = {"TopBar", "NavigationBar", "debugCorner"};
  // Beginnings of error lines that are normal while playing.
  std::vector<std::string> ExpectedErrors = {"Application is Quitting",
                                             "Trying to send tutorial newstate that is not the next one"};
  // Called after each frame, for code that watches the game.
  std::function<void()> AfterFrame = {};
};

class Robot {
 public:
  static constexpr float Patience = 20;  // seconds

  explicit Robot(platform::Game game, Options options = {});
  Robot(const Robot&) = delete;
  ~Robot();

  // Takes a visible text or a node's name. Waits until that can be tapped and stands still.
  void Tap(std::string_view words);
  // Opens one of the tabs. During a run it unfolds them first.
  void OpenTab(std::string_view words);
  // Taps at once, also where nothing is or input is locked. The origin is the lower left corner.
  void Tap(platform::Vector2 point);
  void Hold(platform::Vector2 point) { Drag(point, point, 0.5f); }
  void Drag(platform::Vector2 from, platform::Vector2 to, float seconds = 0.3f);
  void Type(std::string text);
  void Press(platform::Key key);

  void Wait(float seconds);
  void Until(std::string_view words);
  void Until(const std::function<bool()>& condition, std::string_view what);
  // Screens are named by their scene.
  void UntilOpen(const std::string& scene);
  void UntilClosed(const std::string& scene);
  // Moves only the wall clock forward.
  void Skip(double hours);
  // Puts the game into the background: no frames run until Resume, but waiting moves the wall clock.
  void Pause();
  void Resume();
  // Ends the game, and throws if it didn't end cleanly.
  void Quit();
  // Ends the game in the same way, and starts it again.
  void Restart();
  bool HasEnded() const { return !_host; }

  bool Sees(std::string_view words) const;
  bool CanTap(std::string_view words) const;
  // The names of the nodes that were tapped, the latest last.
  std::string LatestTaps() const;
  bool IsOpen(std::string_view scene) const;
  void Shot(const std::string& file, float density = 0.5f) const;
  // Taps, drags and goes back at random. From then on the errors of skipped adverts, failed purchases and bug reports
  // are expected.
  void Monkey(int moves);
  // A random number below `count`. The robot has its own random numbers, so that the game's stay the same.
  std::size_t Draw(std::size_t count) { return _dice() % count; }

  void ExpectError(std::string beginning) { _options.ExpectedErrors.push_back(std::move(beginning)); }
  // Takes back ExpectError for the same words.
  void ExpectNoMore(std::string_view beginning) { std::erase(_options.ExpectedErrors, beginning); }
  // For tests that give the game broken data.
  void ExpectAnyError() { ExpectError(""); }

 private:
  void Start(platform::DateTime now);
  void End();
  int FramesIn(float seconds) const;
  void Frame();
  void Feed(platform::WindowEvent event);
  void NoteTap(platform::Ptr<const platform::Node> target);
  void ThrowIfEnded() const;
  void ThrowIfErrorsWereLogged();
  void ThrowIfStuck();
  bool IsFurniture(const platform::Node& node) const;
  std::string ClockFile() const { return _options.Launch.Home + "/robot_clock"; }

  platform::Game _game;
  Options _options;
  std::vector<platform::LogEntry> _errors;
  std::deque<std::string> _latestRemarks;  // lines that aren't errors, but help to understand one
  std::deque<std::string> _latestTaps;
  platform::LogListener _listener;
  std::optional<platform::SeededGuids> _guids;
  std::optional<platform::Host> _host;
  std::mt19937 _dice{_options.Seed};
  std::int64_t _frames = 0;
  int _secondsStuck = 0;
  bool _hasMonkeyed = false;
};

}  // namespace robot
