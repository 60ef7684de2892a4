// Passes pointer events to the components under the pointer. The frontmost graphic that receives taps is hit. From its
// node upwards, the nearest node with an enabled handler gets the event, and all handlers on that node are called.
// Drags look for a handler separately, so that a list scrolls if the player drags a button in it.
//
// An input lock stops all this, and ends a press that has already started.
#pragma once

#include "platform/async/main_loop.h"
#include "platform/device/input.h"
#include "platform/scene/component.h"

namespace platform {

struct PointerEvent {
  Vector2 Position;
  Vector2 PressPosition;
};

class IPointerHandler {
 public:
  // If it returns false, the handler does nothing, but taps still don't reach what is behind it.
  virtual bool IsInteractable() const { return true; }
  virtual void OnPointerDown(const PointerEvent&) {}
  // Called after every OnPointerDown, even if the press was ended early.
  virtual void OnPointerUp(const PointerEvent&) {}
  // Called after OnPointerUp, if the pointer is still over the node and has dragged nothing else.
  virtual void OnPointerClick(const PointerEvent&) {}
  virtual void OnPointerHover(bool /*isOver*/) {}

 protected:
  virtual ~IPointerHandler() = default;
};

class IDragHandler {
 public:
  // If it returns false, a handler on a node above may take the drag.
  virtual bool TakesDrag(Vector2 direction) const = 0;
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) = 0;
  virtual void OnEndDrag(const PointerEvent&) {}
  // Returns true if it has used the movement of the wheel.
  virtual bool OnScroll(Vector2 /*notches*/) { return false; }

 protected:
  virtual ~IDragHandler() = default;
};

// Its node and the descendants receive pointer events even if input is locked. For dialogs that replace those of the
// system.
class IgnoresInputLocks final : public Component {};

// Keeps a press on its node that comes too early: while the input is locked or the widget is disabled, or if that
// happens during the press. The press counts as soon as it can, unless there is another press, or something has covered
// the node.
class TakesEarlyPresses final : public Component {};

class Pointer {
 public:
  // How far the pointer must move until a press becomes a drag.
  static constexpr float DragThreshold = 24;

  Pointer();

  // Returns the node whose handlers would receive a tap at this point now.
  static Ptr<Node> TargetAt(Vector2 point);
  // Whether a tap at this point would be the second of two quick ones, after the first has changed what is under the
  // finger. The player then didn't mean this node.
  bool IsMeantForAnother(const Node& node, Vector2 point) const;
  // When the last input of the player had an effect, on the real clock. What appears at that time was caused by the
  // player.
  float WhenLastAnswered() const { return _answeredAt; }
  // Call it also for other input than clicks, such as holding a finger down or the phone's back gesture.
  void NoteAnswer();
  // Whether one of the node's handlers would react to a tap.
  static bool IsInteractable(const Node& target);

 private:
  void Hear(const WindowEvent& event);
  void Press();
  void Move();
  void Release();
  void Click(const Weak<Node>& node);
  void Scroll(Vector2 notches);
  void Hover(Ptr<Node> target);
  void EndPress();
  void EndDrag();
  void DropIfLocked();
  void ClickIfDue();
  Vector2 PressedSpot() const;

  PointerEvent _event;
  Weak<Node> _hit;  // only while the press can still become a drag
  Vector2 _spotOnHit;
  Weak<Node> _pressed;
  Weak<Node> _pressedEarly;
  Weak<Node> _clicked;
  Vector2 _clickedPoint;
  float _clickedAt = std::numeric_limits<float>::lowest();  // on the real clock, like the next one
  float _answeredAt = std::numeric_limits<float>::lowest();
  Weak<Node> _hovered;
  Weak<Component> _dragged;
  Subscription _listening;
  FrameStep _step;
};

}  // namespace platform
