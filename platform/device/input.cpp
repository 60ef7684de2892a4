#include "platform/device/input.h"

#include <algorithm>

#include "platform/async/application.h"

namespace platform {

Input& TheInput() { return PerApplication<Input>(); }

Input::Input() : _step(Application::Loop().EveryFrame(FramePhase::Input, [this] { BeginFrame(); })) {}

bool Input::KeyWentDown(Key key) const { return std::ranges::count(_keys, key) != 0; }

float Input::WhenFrameBeforeBegan() const {
  const MainLoop& loop = Application::Loop();
  return loop.Seconds(Clock::Real) - loop.DeltaSeconds(Clock::Real);
}

Hold Input::Lock(std::string key) {
  return Hold([locks = _locks, place = _locks->Keys.insert(std::move(key))] { locks->Keys.erase(place); });
}

std::vector<std::string> Input::LockKeys() const { return {_locks->Keys.begin(), _locks->Keys.end()}; }

void Input::BeginFrame() {
  using enum WindowEvent::Kind;
  _hasTurned = false;
  _keys.clear();
  while (!_waiting.empty()) {
    const WindowEvent::Kind what = _waiting.front().What;
    const bool isButton = what == PointerDown || what == PointerUp;
    if (isButton && _hasTurned) return;
    const WindowEvent event = std::move(_waiting.front());
    _waiting.pop_front();
    if (isButton && _isHeld == (what == PointerDown)) continue;
    if (isButton) {
      _isHeld = !_isHeld;
      _hasTurned = true;
      if (_isHeld) _lastPress = Application::Loop().Seconds(Clock::Real);
    }
    if (isButton || what == PointerMoved || what == Wheel) _pointer = event.Position;
    if (what == KeyDown) _keys.push_back(event.Key);
    Happened.SafeInvoke(event);
  }
}

}  // namespace platform
