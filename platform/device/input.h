// What the player does with the pointer and the keys in the current frame. It can be read even if input is locked or
// something covers the place. Widgets receive input through platform/ui/input.
#pragma once

#include <deque>
#include <limits>
#include <set>
#include <string>
#include <vector>

#include "platform/async/main_loop.h"
#include "platform/device/window.h"
#include "platform/reactive/event.h"

namespace platform {

class Input {
 public:
  Input();

  // The event is handled in the next frame. Pressing and releasing the pointer are never handled in the same frame.
  void Feed(WindowEvent event) { _waiting.push_back(std::move(event)); }

  Vector2 PointerPosition() const { return _pointer; }
  bool IsPointerHeld() const { return _isHeld; }
  // Both refer to the current frame.
  bool PointerWentDown() const { return _hasTurned && _isHeld; }
  bool PointerWentUp() const { return _hasTurned && !_isHeld; }
  bool KeyWentDown(Key key) const;
  // Uses the real clock.
  float WhenPointerLastWentDown() const { return _lastPress; }
  // The start of the previous frame, on the real clock. The input of the current frame may have happened at any time
  // since then, and so before the player saw what is on the screen now.
  float WhenFrameBeforeBegan() const;
  bool AnythingWentDown() const { return PointerWentDown() || !_keys.empty(); }

  // While there is a lock, widgets receive no input. The key names the owner of the lock, for finding out why the game
  // seems stuck.
  Hold Lock(std::string key);
  bool IsLocked() const { return !_locks->Keys.empty(); }
  std::vector<std::string> LockKeys() const;

  // Raised in the input phase, after the state above has changed.
  Event<const WindowEvent&> Happened;

 private:
  struct Locks : Object {
    std::multiset<std::string> Keys;
  };

  void BeginFrame();

  std::deque<WindowEvent> _waiting;
  Vector2 _pointer;
  bool _isHeld = false;
  bool _hasTurned = false;
  float _lastPress = std::numeric_limits<float>::lowest();
  std::vector<Key> _keys;
  Ref<Locks> _locks = Make<Locks>();
  FrameStep _step;
};

Input& TheInput();

}  // namespace platform
