// Brings the pointer to the components under it. The frontmost graphic that takes taps is hit; from its node the event
// rises to the nearest one with an enabled handler, and all handlers of that node hear it. Drags rise by themselves, so
// that a list scrolls when a button in it is dragged.
//
// An input lock stops all of this, and drops a press in progress.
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
  // One that isn't still keeps the tap from what lies behind it.
  virtual bool IsInteractable() const { return true; }
  virtual void OnPointerDown(const PointerEvent&) {}
  // Follows every down, also when the press is dropped.
  virtual void OnPointerUp(const PointerEvent&) {}
  // After the up, if the pointer is still over the node and has dragged nothing else.
  virtual void OnPointerClick(const PointerEvent&) {}
  virtual void OnPointerHover(bool /*isOver*/) {}

 protected:
  virtual ~IPointerHandler() = default;
};

class IDragHandler {
 public:
  // One that refuses leaves it to those above.
  virtual bool TakesDrag(Vector2 direction) const = 0;
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) = 0;
  virtual void OnEndDrag(const PointerEvent&) {}
  // True if it has used the wheel's turn.
  virtual bool OnScroll(Vector2 /*notches*/) { return false; }

 protected:
  virtual ~IDragHandler() = default;
};

// What lies at or below its node hears the pointer whatever is locked: sheets that stand in for the system's own.
class IgnoresInputLocks final : public Component {};

// A press on its node that comes too early, while the input is locked or the widget is off, or becomes so under the
// finger, counts as soon as it can: unless another follows, or something has covered the node.
class TakesEarlyPresses final : public Component {};

class Pointer {
 public:
  // How far it moves before a press becomes a drag.
  static constexpr float DragThreshold = 24;

  Pointer();

  // The node whose handlers a tap there would reach now.
  static Ptr<Node> TargetAt(Vector2 point);
  // Whether a tap there would be the second of two quick ones, of which the first has changed what lies under the
  // finger. It was meant for that, and not for the node.
  bool IsMeantForAnother(const Node& node, Vector2 point) const;
  // By the real clock: when something has last acted on the player. What comes up then was asked for.
  float WhenLastAnswered() const { return _answeredAt; }
  // Also for what acts on more than clicks: a finger that is held, a phone's way back.
  void NoteAnswer();
  // Whether one of its handlers would act on it.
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
  Weak<Node> _hit;  // while it may still become a drag
  Vector2 _spotOnHit;
  Weak<Node> _pressed;
  Weak<Node> _pressedEarly;
  Weak<Node> _clicked;
  Vector2 _clickedPoint;
  float _clickedAt = std::numeric_limits<float>::lowest();  // by the real clock, as the next
  float _answeredAt = std::numeric_limits<float>::lowest();
  Weak<Node> _hovered;
  Weak<Component> _dragged;
  Subscription _listening;
  FrameStep _step;
};

}  // namespace platform
