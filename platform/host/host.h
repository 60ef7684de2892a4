// Runs a game from its start to its end: it owns the application, and is told by a window or a robot what happens and
// when a frame is due.
//
// At the end it sends focus-lost, pause and quit, closes the scenes, ends every wait and saves the preferences. A scene
// that is still in memory then is logged as an error: some coroutine of it waits for what can never come.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "platform/async/application.h"
#include "platform/device/window.h"
#include "platform/host/home_lock.h"
#include "platform/reactive/subscription.h"

namespace platform {

struct Launch {
  // Where preferences and journals live; without one, nothing is kept.
  std::string Home;
  bool IsOffline = false;
};

struct Game {
  std::string Title;
  // Registers its components, starts the global scope and loads the first scene.
  std::function<void(const Launch&)> Start;
};

// The components of platform/, which every game has.
void RegisterStageComponents();

class Host {
 public:
  // `prepare` runs in the fresh application, before the game starts.
  Host(const Game& game, const Launch& launch, const std::function<void()>& prepare = nullptr);
  Host(const Host&) = delete;
  ~Host();

  // Pointer and keys count in the next frame, everything else at once.
  void Feed(const WindowEvent& event);
  void SetPlaneSize(Vector2 size);
  void RunFrame(MainLoop::Duration delta);
  // The game or the player has asked for the end, or the game for a new start.
  bool IsOver() const;

 private:
  struct WatchedScene {
    std::string Name;
    Ref<const platform::Life> Life;
  };

  void End();

  std::optional<HomeLock> _homeLock;
  UnobservedTaskHandler _formerHandler;
  std::optional<Application> _application;
  std::vector<WatchedScene> _scenes;
  Subscription _watching;
  Hold _silence;  // while nobody sees the game
};

}  // namespace platform
