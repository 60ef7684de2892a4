// What the player's hand is doing, as of this frame. It can be read whatever is locked or lies under the pointer;
// widgets hear of it through platform/ui/input.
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

  // Counts from the next frame on. A press and its release never fall into the same one.
  void Feed(WindowEvent event) { _waiting.push_back(std::move(event)); }

  Vector2 PointerPosition() const { return _pointer; }
  bool IsPointerHeld() const { return _isHeld; }
  // In this frame.
  bool PointerWentDown() const { return _hasTurned && _isHeld; }
  bool PointerWentUp() const { return _hasTurned && !_isHeld; }
  bool KeyWentDown(Key key) const;
  // By the real clock.
  float WhenPointerLastWentDown() const { return _lastPress; }
  // By the real clock. What this frame hears may have been done at any time since then, and so before the player saw
  // what is on the screen now.
  float WhenFrameBeforeBegan() const;
  bool AnythingWentDown() const { return PointerWentDown() || !_keys.empty(); }

  // Widgets hear nothing while anybody holds a lock. The key says who does, for when the game seems stuck.
  Hold Lock(std::string key);
  bool IsLocked() const { return !_locks->Keys.empty(); }
  std::vector<std::string> LockKeys() const;

  // In the input phase, after the state above has changed.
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
