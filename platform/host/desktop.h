// A game in a window, with sound where there is a device, in real time.
#pragma once

#include <chrono>
#include <optional>

#include "platform/host/host.h"
#include "platform/sound/speaker.h"
#include "platform/ui/renderer.h"

namespace platform {

class Desktop {
 public:
  // Throws where there is no display, or the game cannot start.
  Desktop(Game game, Launch launch);

  // Waits until the frame is due. False once the game has ended; one that asks for a restart gets it.
  bool RunFrame();

  const ScreenFit& Fit() const { return _window.Fit(); }

 private:
  using Clock = std::chrono::steady_clock;

  // All that belongs to one start of the game.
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
};

// $XDG_DATA_HOME/name, or ~/.local/share/name.
std::string DefaultHome(const std::string& name);

}  // namespace platform
