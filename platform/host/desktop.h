// Runs a game in a window, in real time, and with sound if there is a device.
#pragma once

#include <chrono>
#include <optional>

#include "platform/host/host.h"
#include "platform/sound/speaker.h"
#include "platform/ui/renderer.h"

namespace platform {

class Desktop {
 public:
  // Throws if there is no display, or if the game cannot start.
  Desktop(Game game, Launch launch);

  // Waits until the next frame is due. Returns false when the game has ended. If the game requests a restart, it is
  // started again.
  bool RunFrame();

  const ScreenFit& Fit() const { return _window.Fit(); }

 private:
  using Clock = std::chrono::steady_clock;

  // Everything that belongs to one start of the game.
  struct Session {
    Session(const Game& game, const Launch& launch, Vector2 planeSize);

    platform::Host Host;
    platform::Speaker Speaker;
    platform::Renderer Renderer;
  };

  Game _game;
  Launch _launch;
  Window _window;
  std::optional<Session> _session;
  Clock::time_point _lastFrame = Clock::now();
  Clock::time_point _lastBusy = Clock::now();  // the last input, or the last frame in which much has changed
};

// Returns $XDG_DATA_HOME/name, or ~/.local/share/name.
std::string DefaultHome(const std::string& name);

}  // namespace platform
