// Runs a game from its start to its end. It owns the application. A window or a robot sends it events and tells it when
// a frame is due.
//
// At the end it raises the events for losing the focus, the pause and quitting, closes the scenes, ends all waits and
// saves the preferences. If a scene is still in memory after that, an error is logged: one of its coroutines waits for
// something that never happens.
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
  // The folder for preferences and journals. If it is empty, nothing is saved.
  std::string Home;
  bool IsOffline = false;
};

struct Game {
  std::string Title;
  // Must register the game's components, start the global scope and load the first scene.
  std::function<void(const Launch&)> Start;
};

// Registers the components in platform/, which all games have.
void RegisterStageComponents();

class Host {
 public:
  // `prepare` runs in the new application, before the game starts.
  Host(const Game& game, const Launch& launch, const std::function<void()>& prepare = nullptr);
  Host(const Host&) = delete;
  ~Host();

  // Pointer and key events are handled in the next frame, and all others at once.
  void Feed(const WindowEvent& event);
  void SetPlaneSize(Vector2 size);
  void RunFrame(MainLoop::Duration delta);
  // True if the game or the player has requested the end, or if the game has requested a restart.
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
  Hold _silence;  // mutes the sound while the game is not visible
};

}  // namespace platform
