#include "platform/host/desktop.h"

#include <cstdlib>
#include <thread>

#include "platform/core/per_application.h"
#include "platform/device/application_events.h"
#include "platform/device/system_languages.h"
#include "platform/sound/audio_source.h"

namespace platform {

Desktop::Session::Session(const Game& game, const Launch& launch, Vector2 planeSize)
    : Host(game, launch,
           [planeSize] {
             Node::World().SetSize(planeSize);
             PerApplication<SystemLanguages>() = SystemLanguages::Ask();
           }),
      Speaker(TheMixer()) {}

Desktop::Desktop(Game game, Launch launch)
    : _game(std::move(game)),
      _launch(std::move(launch)),
      _window(_game.Title),
      _session(std::in_place, _game, _launch, Fit().PlaneSize) {}

bool Desktop::RunFrame() {
  if (!_session) return false;
  const ApplicationEvents& events = TheApplicationEvents();
  const bool wasPaused = events.IsPaused;
  // While only the scenery moves, half as many frames are enough. A tap ends the wait. Three seconds are longer than
  // any part of a spin in which little moves.
  const bool isQuiet = !wasPaused && Clock::now() - _lastBusy > std::chrono::seconds(3);
  if (isQuiet) _window.AwaitEvent(_lastFrame + std::chrono::microseconds(33'333) - Clock::now());
  std::this_thread::sleep_until(_lastFrame + std::chrono::microseconds(wasPaused ? 100'000 : 16'667));
  const Clock::time_point now = Clock::now();
  // The time of a pause doesn't count for any frame.
  const Clock::duration delta = wasPaused ? Clock::duration() : now - _lastFrame;
  _lastFrame = now;

  while (const std::optional<WindowEvent> event = _window.Poll()) {
    _session->Host.Feed(*event);
    _lastBusy = now;
  }
  if (!events.IsPaused) {
    _session->Host.SetPlaneSize(Fit().PlaneSize);
    _session->Host.RunFrame(delta);
    const std::span<const PixelRect> changes = _session->Renderer.Draw(Fit().Density);
    _window.Present(_session->Renderer.Frame(), changes);
    if (!_session->Renderer.IsAlmostStill()) _lastBusy = now;
    _window.KeepScreenAwake(events.WantsScreenAwake);
  }

  if (!_session->Host.IsOver()) return true;
  const bool startsAgain = !events.WantsToQuit;
  _session.reset();
  if (startsAgain) _session.emplace(_game, _launch, Fit().PlaneSize);
  return startsAgain;
}

std::string DefaultHome(const std::string& name) {
  const char* const data = std::getenv("XDG_DATA_HOME");
  if (data && *data) return std::string(data) + "/" + name;
  const char* const home = std::getenv("HOME");
  return std::string(home ? home : ".") + "/.local/share/" + name;
}

}  // namespace platform
