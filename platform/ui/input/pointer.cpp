/*
 * Finds what is under the pointer and turns window events into calls on handlers. TapMap lists the
 * graphics that take taps and picks the frontmost. Pointer keeps the press, the drag and the hover
 * between events: Press records the hit node, Move may turn it into a drag, and Release ends both
 * before it clicks. A step in each frame ends what a lock forbids and delivers presses that came
 * too early.
 */
#include "platform/ui/input/pointer.h"

#include <algorithm>

#include "platform/async/application.h"
#include "platform/core/per_application.h"
#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"
#include "platform/ui/input/tap_map.h"

namespace platform {

namespace {

bool IsLockedOut(const Node& node) { return TheInput().IsLocked() && !node.GetInParent<IgnoresInputLocks>(); }

// Tries the components of each node in order and then climbs to the parent. The test may also act:
// Scroll passes one that does the scrolling.
template <class Handler>
Ptr<Component> NearestHandler(Ptr<Node> node, FunctionRef<bool(Handler&)> accepts) {
  for (; node; node = node->Parent()) {
    for (const Ref<Component>& component : node->Components()) {
      const Ptr<Handler> handler = As<Handler>(component);
      if (handler && component->IsActiveAndEnabled() && accepts(*handler)) return component;
    }
  }
  return nullptr;
}

template <class Handler>
void Tell(const Ref<Component>& component, FunctionRef<void(Handler&)> tell) {
  const Ptr<Handler> handler = As<Handler>(component);
  // Checked for each component just before its call, because an earlier handler may have disabled
  // it.
  if (!handler || !component->IsActiveAndEnabled()) return;
  const Lifetime::Entered entered(*component->Owner());
  RunGuarded([&] { tell(*handler); });
}

void TellAll(const Weak<Node>& node, FunctionRef<void(IPointerHandler&)> tell) {
  if (!node) return;
  // Loops over a copy, because a handler may add or remove components of this node.
  for (const Ref<Component>& component : std::vector(node->Components().begin(), node->Components().end())) {
    Tell(component, tell);
  }
}

// Uses GraphicAt and not HitAt, so a lock doesn't hide the node. The frontmost graphic must still
// be on or below the taker, so a covered node gives null.
Ptr<Node> EarlyTargetAt(Vector2 point) {
  const Ptr<Graphic> top = TapMap().GraphicAt(point);
  const Ptr<TakesEarlyPresses> taker = top ? top->GetNode().GetInParent<TakesEarlyPresses>() : nullptr;
  const bool isMeant =
      taker && taker->IsActiveAndEnabled() && !PerApplication<Pointer>().IsMeantForAnother(taker->GetNode(), point);
  return isMeant ? &taker->GetNode() : nullptr;
}

}  // namespace

TapMap::TapMap() {
  ListGraphics(_takers);
  // Groups that are faded out let taps through. Graphics with a transparent colour still receive taps, because they are
  // used as invisible areas.
  std::erase_if(_takers, [](const ShownGraphic& shown) {
    return shown.State.Opacity <= 0 || !shown.State.TakesTaps || !shown.Graphic->TakesTaps();
  });
}

Ptr<Graphic> TapMap::GraphicAt(Vector2 worldPoint) const {
  // Searches from the end, because later graphics are in front.
  const auto top = std::find_if(_takers.rbegin(), _takers.rend(), [worldPoint](const ShownGraphic& shown) {
    return shown.State.Clip.Contains(worldPoint) && shown.Graphic->IsHitBy(worldPoint);
  });
  return top == _takers.rend() ? nullptr : top->Graphic;
}

Ptr<Node> TapMap::HitAt(Vector2 worldPoint) const {
  const Ptr<Graphic> graphic = GraphicAt(worldPoint);
  const bool isHeard = graphic && !IsLockedOut(graphic->GetNode()) &&
                       !Canvas::IsDeafAt(graphic->GetNode(), PerApplication<Pointer>().WhenLastAnswered());
  return isHeard ? &graphic->GetNode() : nullptr;
}

Ptr<Node> TapMap::TargetAt(Vector2 worldPoint) const {
  const Ptr<Component> handler = NearestHandler<IPointerHandler>(HitAt(worldPoint), [](auto&) { return true; });
  const bool isHeard = handler && !PerApplication<Pointer>().IsMeantForAnother(handler->GetNode(), worldPoint);
  return isHeard ? &handler->GetNode() : nullptr;
}

bool TapMap::IsScreenCovered(int lowestOrder, int highestOrder) const {
  const Rect screen = Node::World().WorldRect().Grown(-1);  // a tolerance for rounding errors in the layout
  // A single graphic must cover the whole screen after clipping. Several that cover it together
  // don't count.
  return std::ranges::any_of(_takers, [&](const ShownGraphic& shown) {
    const Rect area = shown.Graphic->GetNode().WorldRect().Intersection(shown.State.Clip);
    return lowestOrder <= shown.State.Order && shown.State.Order <= highestOrder && area.Contains(screen.Min()) &&
           area.Contains(screen.Max());
  });
}

// The frame step is needed besides the events, because a lock may start or end and a widget may
// become interactable while the pointer is still.
Pointer::Pointer()
    : _listening(TheInput().Happened.Add([this](const WindowEvent& event) { Hear(event); })),
      _step(Application::Loop().EveryFrame(FramePhase::Input, [this] {
        DropIfLocked();
        ClickIfDue();
      })) {}

Ptr<Node> Pointer::TargetAt(Vector2 point) { return TapMap().TargetAt(point); }

bool Pointer::IsMeantForAnother(const Node& node, Vector2 point) const {
  constexpr float Fingertip = 60;
  constexpr float Haste = 0.35f;  // in seconds
  // After a click at 10 seconds, a tap 20 units away counts as meant for the clicked node while
  // the previous frame began before 10.35. Another node then doesn't get it. A clicked node that
  // no longer exists counts as different too.
  return TheInput().WhenFrameBeforeBegan() < _clickedAt + Haste && _clicked.Get() != &node &&
         (point - _clickedPoint).Length() < Fingertip;
}

bool Pointer::IsInteractable(const Node& target) {
  return std::ranges::any_of(target.Components(), [](const Ref<Component>& component) {
    const Ptr<IPointerHandler> handler = As<IPointerHandler>(component);
    return handler && component->IsActiveAndEnabled() && handler->IsInteractable();
  });
}

void Pointer::Hear(const WindowEvent& event) {
  using enum WindowEvent::Kind;
  // Comes first, so that a press that is now locked out can't go on to drag or click with this
  // event.
  DropIfLocked();
  _event.Position = TheInput().PointerPosition();
  if (event.What == PointerDown) Press();
  if (event.What == PointerMoved) Move();
  if (event.What == PointerUp) Release();
  if (event.What == Wheel) Scroll(event.Scroll);
}

void Pointer::Press() {
  _event.PressPosition = _event.Position;
  // The hit node is the one with the graphic, where the search for a drag handler starts. The
  // pressed node may be an ancestor of it.
  _hit = TapMap().HitAt(_event.Position);
  if (_hit) _spotOnHit = _hit->ToLocal(_event.Position).value();
  _pressed = TargetAt(_event.Position);
  // Each press replaces the early press before it, and a press that works at once clears it.
  _pressedEarly = _pressed && IsInteractable(*_pressed) ? nullptr : EarlyTargetAt(_event.Position);
  Hover(_pressed);
  TellAll(_pressed, [this](IPointerHandler& handler) { handler.OnPointerDown(_event); });
}

void Pointer::Move() {
  const Vector2 way = _event.Position - _event.PressPosition;
  if (_hit && way.Length() > DragThreshold) {
    // Emptying the hit node means that the drag is decided once per press. If no handler takes it,
    // the press stays and can still click.
    _dragged = NearestHandler<IDragHandler>(std::exchange(_hit, nullptr),
                                            [way](IDragHandler& handler) { return handler.TakesDrag(way); });
    // A list that takes the drag ends the press of the button in it. A node that drags itself
    // stays pressed.
    if (_dragged && &_dragged->GetNode() != _pressed.Get()) EndPress();
    Tell<IDragHandler>(_dragged.Lock(), [this](IDragHandler& handler) { handler.OnBeginDrag(_event); });
  }
  Tell<IDragHandler>(_dragged.Lock(), [this](IDragHandler& handler) { handler.OnDrag(_event); });
  Hover(_dragged ? Ptr<Node>(_pressed) : TargetAt(_event.Position));
}

void Pointer::Release() {
  // The corrected position may be outside of the list that cuts the button off.
  const auto isPressedAt = [this](Vector2 spot) { return _pressed.Get() == TargetAt(spot).Get(); };
  const bool isOnIt = isPressedAt(PressedSpot()) || isPressedAt(_event.Position);
  // Decided before the calls below, because they clear the press and the drag, and because
  // handlers of OnPointerUp may move the node. PressedSpot also still needs the hit node.
  const Weak<Node> clicked = !_dragged && isOnIt ? _pressed : nullptr;
  if (clicked && !IsInteractable(*clicked)) _pressedEarly = EarlyTargetAt(_event.PressPosition);
  _hit = nullptr;
  EndPress();
  EndDrag();
  Click(clicked);
}

void Pointer::Click(const Weak<Node>& node) {
  if (node && IsInteractable(*node)) {
    _clicked = node;
    _clickedPoint = _event.PressPosition;
    // Noted before the handlers run, so that what they open can be compared with the time of this
    // click.
    NoteAnswer();
    _clickedAt = _answeredAt;
  }
  // Handlers that aren't interactable are called as well and must check this themselves, as Button
  // does.
  TellAll(node, [this](IPointerHandler& handler) { handler.OnPointerClick(_event); });
}

void Pointer::NoteAnswer() { _answeredAt = Application::Loop().Seconds(Clock::Real); }

// Returns the pointer's position, corrected by the movement of the pressed node. Buttons and cards move or shrink when
// they are pressed. So a finger near the edge would soon be over something else, without having moved.
Vector2 Pointer::PressedSpot() const {
  if (!_hit) return _event.Position;
  // If the node has moved 5 to the right since the press, the position is moved by 5 too and stays
  // on the same spot of it. A shift of DragThreshold or more is ignored.
  const Vector2 moved = _hit->WorldTransform().Apply(_spotOnHit) - _event.PressPosition;
  return moved.Length() < DragThreshold ? _event.Position + moved : _event.Position;
}

void Pointer::Scroll(Vector2 notches) {
  NearestHandler<IDragHandler>(TapMap().HitAt(_event.Position),
                               [notches](IDragHandler& handler) { return handler.OnScroll(notches); });
}

void Pointer::Hover(Ptr<Node> target) {
  if (_hovered.Get() == target.Get()) return;
  // The new target is stored before the old one is told, so handlers that look at the pointer
  // again find the current state.
  TellAll(std::exchange(_hovered, target), [](IPointerHandler& handler) { handler.OnPointerHover(false); });
  TellAll(_hovered, [](IPointerHandler& handler) { handler.OnPointerHover(true); });
}

void Pointer::EndPress() {
  // Emptied before the calls, so a press that has ended early gets no second OnPointerUp on
  // release.
  TellAll(std::exchange(_pressed, nullptr), [this](IPointerHandler& handler) { handler.OnPointerUp(_event); });
}

void Pointer::EndDrag() {
  Tell<IDragHandler>(std::exchange(_dragged, nullptr).Lock(),
                     [this](IDragHandler& handler) { handler.OnEndDrag(_event); });
}

void Pointer::DropIfLocked() {
  if (_hit && IsLockedOut(*_hit)) _hit = nullptr;
  if (_pressed && IsLockedOut(*_pressed)) {
    // The press is remembered before it ends, so it can click after the lock if its node takes
    // early presses.
    _pressedEarly = EarlyTargetAt(_event.PressPosition);
    EndPress();
  }
  if (_dragged && IsLockedOut(_dragged->GetNode())) EndDrag();
}

void Pointer::ClickIfDue() {
  if (!_pressedEarly) return;
  // Checked again in each frame. If something covers the node, the press is forgotten for good,
  // while a lock or a disabled widget only makes it wait, even after the finger is lifted.
  if (EarlyTargetAt(_event.PressPosition) != _pressedEarly.Get()) _pressedEarly = nullptr;
  if (!_pressedEarly || IsLockedOut(*_pressedEarly) || !IsInteractable(*_pressedEarly)) return;
  EndPress();  // ends the press now, so that lifting the finger doesn't click again
  Click(std::exchange(_pressedEarly, nullptr));
}

}  // namespace platform
