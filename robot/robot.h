// Plays the real game through its screen, without a window, on a clock that jumps from frame to frame:
//
//   Robot player(game);
//   player.Tap("Continue");
//   player.Until("3 spins left");
//
// It knows only what a player knows, and presses and releases in different frames through the real input path. No clock
// moves while work is in flight. Whatever it cannot do throws a Failure, and so does any error that the game logs, or a
// minute in which there is nothing to tap.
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
  // Fixes the client's chance, new ids and, in a new home, the date.
  std::uint32_t Seed = 1;
  // Of the screen, which is 1080 wide. The game frames what is lower than 9:16, as on tablets, and shows nothing less.
  int Height = 1920;
  int FramesASecond = 50;
  // By its English name, in place of the one that the player has chosen.
  std::string Language = {};
  // What can always be tapped, and so doesn't show that the game goes on: names of scenes or nodes.
  std::vector<std::string> Furniture = {"TopBar", "NavigationBar", "debugCorner"};
  // Beginnings of the error lines that belong to ordinary play.
  std::vector<std::string> ExpectedErrors = {"Application is Quitting",
                                             "Trying to send tutorial newstate that is not the next one"};
  // For whoever looks on.
  std::function<void()> AfterFrame = {};
};

class Robot {
 public:
  static constexpr float Patience = 20;  // seconds

  explicit Robot(platform::Game game, Options options = {});
  Robot(const Robot&) = delete;
  ~Robot();

  // A visible text or a node's name. Waits until that can be tapped and has come to rest.
  void Tap(std::string_view words);
  // One of the tabs, which are folded away while a run is under way.
  void OpenTab(std::string_view words);
  // At once, whatever is there or locked. The origin is the lower left corner.
  void Tap(platform::Vector2 point);
  void Hold(platform::Vector2 point) { Drag(point, point, 0.5f); }
  void Drag(platform::Vector2 from, platform::Vector2 to, float seconds = 0.3f);
  void Type(std::string text);
  void Press(platform::Key key);

  void Wait(float seconds);
  void Until(std::string_view words);
  void Until(const std::function<bool()>& condition, std::string_view what);
  // A screen goes by the name of its scene.
  void UntilOpen(const std::string& scene);
  void UntilClosed(const std::string& scene);
  // Moves the wall clock only.
  void Skip(double hours);
  // No frames run in between, but waiting moves the wall clock.
  void Pause();
  void Resume();
  // Ends the game, and throws if that went wrong.
  void Quit();
  // The same, and starts it anew.
  void Restart();
  bool HasEnded() const { return !_host; }

  bool Sees(std::string_view words) const;
  bool CanTap(std::string_view words) const;
  // How it has come to where it is: names of nodes, the latest last.
  std::string LatestTaps() const;
  bool IsOpen(std::string_view scene) const;
  void Shot(const std::string& file, float density = 0.5f) const;
  // Random taps, drags and ways back. From then on it expects the errors of skipped adverts, failed purchases and bug
  // reports.
  void Monkey(int moves);
  // Below `count`, by dice of its own, so that the game's chance stays as it would be.
  std::size_t Draw(std::size_t count) { return _dice() % count; }

  void ExpectError(std::string beginning) { _options.ExpectedErrors.push_back(std::move(beginning)); }
  // From now on, where that was said of the same words.
  void ExpectNoMore(std::string_view beginning) { std::erase(_options.ExpectedErrors, beginning); }
  // For a game that has been given something broken.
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
  std::deque<std::string> _latestRemarks;  // what else was logged, for whoever has to understand an error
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
