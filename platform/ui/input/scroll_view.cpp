/*
 * Moves a content node by its anchored position, within limits that Range computes from the sizes
 * of content and viewport. Drags, the wheel and SetNormalizedPosition write the position at once,
 * while LateUpdate moves it on after a release and reports changes. A drag leaves its speed in
 * _velocity, which Glide then uses up; the wheel and SetNormalizedPosition set it to zero.
 * LateUpdate compares position and range with those it saw last, so it also notices movements by
 * other code.
 */
#include "platform/ui/input/scroll_view.h"

#include <cmath>

#include "platform/async/application.h"
#include "platform/scene/component_type.h"

namespace platform {

namespace {

constexpr float SpeedLeftAfterASecond = 0.135f;
constexpr float SlowestGlide = 5;  // in units per second
constexpr float SpringRate = 14;   // in this fraction of a second, the distance beyond the end shrinks by the factor e
constexpr float WheelStep = 140;

float ClampAlong(const Rect& range, int axis, float position) {
  return std::clamp(position, range.Min()[axis], range.Max()[axis]);
}

// The further the content is pulled beyond its end, the less it moves. It never moves further than the length of the
// viewport.
float Rubber(float overshoot, float length) {
  // With a viewport of 400, a pull of 100 moves the content by 55 * 400 / 455, which is about 48.
  return overshoot * 0.55f * length / (std::abs(overshoot) * 0.55f + length);
}

}  // namespace

void ScrollView::Describe(Description<ScrollView>& type) {
  type.Members<&ScrollView::_content, &ScrollView::_horizontal, &ScrollView::_vertical, &ScrollView::_elastic,
               &ScrollView::_inertia, &ScrollView::_fade>();
}

Rect ScrollView::Range() const {
  const Node& content = Content();
  const Rect view = Viewport().LocalRect();
  const Vector2 size = content.Size() * content.LocalScale().XY();
  // The content's lower corner as it would be at anchored position zero, so the limits below are
  // themselves anchored positions.
  const Vector2 corner = content.LocalPosition() - size * content.Pivot() - content.AnchoredPosition();
  Vector2 lowest, highest;
  for (const int axis : {0, 1}) {
    // If the content is smaller than the viewport, its pivot determines its place.
    const float excess = size[axis] - view.Size()[axis];
    // At the highest position, the lower edges of content and viewport meet. Content 300 high in a
    // viewport of 100 can go 200 below that. Content 60 high with a pivot of 1 is raised by 40
    // instead, and both limits are equal, so it stays at the top.
    highest[axis] = view.Min()[axis] - corner[axis] - std::min(excess, 0.f) * content.Pivot()[axis];
    lowest[axis] = highest[axis] - std::max(excess, 0.f);
  }
  return Rect::Between(lowest, highest);
}

Vector2 ScrollView::NormalizedPosition() const {
  const Rect range = Range();
  const Vector2 way = range.Max() - Content().AnchoredPosition();
  return {range.Width > 0 ? way.X / range.Width : 0, range.Height > 0 ? way.Y / range.Height : 1};
}

void ScrollView::SetNormalizedPosition(Vector2 position) {
  const Vector2 wanted = Range().At(Vector2{1, 1} - position), now = Content().AnchoredPosition();
  Content().SetAnchoredPosition({_horizontal ? wanted.X : now.X, _vertical ? wanted.Y : now.Y});
  StopMovement();
}

bool ScrollView::TakesDrag(Vector2 direction) const {
  return Scrolls(std::abs(direction.X) > std::abs(direction.Y) ? 0 : 1);
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
  _isDragged = true;
  _grip = Content().AnchoredPosition() - Viewport().ToLocal(event.Position).value_or(Vector2());
  StopMovement();
  DragBegan.SafeInvoke();
}

void ScrollView::OnDrag(const PointerEvent& event) {
  const std::optional<Vector2> pointer = Viewport().ToLocal(event.Position);
  if (!_isDragged || !pointer) return;
  const Rect range = Range();
  Vector2 position = Content().AnchoredPosition();
  for (const int axis : {0, 1}) {
    // Starts from the fixed grip each time, not from the last position, so the damping of Rubber
    // doesn't add up over several events.
    const float wanted = (_grip + *pointer)[axis], within = ClampAlong(range, axis, wanted);
    if (Scrolls(axis))
      position[axis] = within + (_elastic && wanted != within ? Rubber(wanted - within, Viewport().Size()[axis]) : 0);
  }
  Content().SetAnchoredPosition(position);
}

void ScrollView::OnEndDrag(const PointerEvent&) {
  // Stays silent if OnDisable has already ended the drag.
  if (std::exchange(_isDragged, false)) DragEnded.SafeInvoke();
}

bool ScrollView::OnScroll(Vector2 notches) {
  // If both axes scroll, the wheel moves only the vertical one.
  const int axis = _vertical ? 1 : 0;
  const float step = (_vertical ? -notches.Y : notches.Y - notches.X) * WheelStep;
  if (!Scrolls(axis) || step == 0) return false;
  Vector2 position = Content().AnchoredPosition();
  position[axis] = ClampAlong(Range(), axis, position[axis] + step);
  Content().SetAnchoredPosition(position);
  StopMovement();
  return true;
}

void ScrollView::LateUpdate() {
  const float seconds = Application::Loop().DeltaSeconds(Clock::Real);
  if (!_isDragged) {
    Glide(seconds);
  } else if (_inertia && seconds > 0) {
    // Must run before _lastPosition is overwritten. A frame of 1/60 second counts for a third, and
    // from 0.05 seconds on the newest speed replaces the old one.
    _velocity = Lerp(_velocity, (Content().AnchoredPosition() - _lastPosition) / seconds, std::min(seconds * 20, 1.f));
  }
  const Vector2 position = Content().AnchoredPosition();
  const Rect range = Range();
  if (position == _lastPosition && range == _lastRange) return;
  // Stored before the event, so a movement made by a listener is noticed in the next frame.
  _lastPosition = position;
  _lastRange = range;
  if (_fade > 0) FadeEdges(range);
  ValueChanged.SafeInvoke(NormalizedPosition());
}

void ScrollView::FadeEdges(const Rect& range) const {
  const float position = Content().AnchoredPosition().Y;
  const auto fade = [this](float hidden) { return std::clamp(hidden, 0.0f, _fade); };
  if (const Ptr<Mask> mask = Viewport().Get<Mask>())
    mask->SetFade(fade(position - range.Y), fade(range.Max().Y - position));
}

void ScrollView::Glide(float seconds) {
  const Rect range = Range();
  Vector2 position = Content().AnchoredPosition();
  for (const int axis : {0, 1}) {
    if (!Scrolls(axis)) continue;
    float& speed = _velocity[axis];
    position[axis] += speed * seconds;
    const float within = ClampAlong(range, axis, position[axis]);
    const float spring = _elastic ? std::exp(-SpringRate * seconds) : 0;
    // Inside the range, a speed of 1000 falls to 135 after a second, whatever the frame rate.
    // Beyond the end it falls much faster. Without elasticity the spring is 0, so the content
    // stops exactly at the end.
    speed *= position[axis] == within ? std::pow(SpeedLeftAfterASecond, seconds) : spring * spring;
    if (std::abs(speed) < SlowestGlide) speed = 0;
    const float overshoot = (position[axis] - within) * spring;
    // A tolerance for rounding errors, which would otherwise keep a list moving.
    if (speed != 0 || std::abs(position[axis] - within) > 0.01f)
      position[axis] = within + (std::abs(overshoot) < 0.25f ? 0 : overshoot);
  }
  Content().SetAnchoredPosition(position);
}

void ScrollView::OnDisable() {
  _isDragged = false;
  StopMovement();
}

}  // namespace platform
