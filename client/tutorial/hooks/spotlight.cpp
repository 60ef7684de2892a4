#include "client/tutorial/hooks/spotlight.h"

#include "client/state/tutorial/tutorial_global_data.h"
#include "client/tutorial/hooks/tutorial_item.h"
#include "platform/container/scope.h"
#include "platform/device/input.h"
#include "platform/scene/component_type.h"
#include "platform/ui/graphic.h"
#include "platform/ui/input/pointer.h"

namespace client {

using namespace platform;

namespace {

constexpr float SpotMargin = 6;
constexpr float SpeechGap = 50;
constexpr float RoomForFinger = 100;
constexpr float GapToRead = 110;  // there the text covers the buttons, and not half of their labels
constexpr float ScreenMargin = 30;
constexpr float RoomForRequest = 520;  // the height of the text with its finger

// The anchor is inside the button that it stands for, or beside it.
bool TakesATap(const Node& anchor) {
  const Vector2 middle = anchor.WorldRect().Center();
  // Outside of the screen, for example because the navigation bar is folded away.
  if (!Node::World().Contains(middle)) return false;
  const Ptr<Node> handler = Pointer::TargetAt(middle);
  return handler && Pointer::IsInteractable(*handler) &&
         (anchor.IsWithin(*handler) || handler->IsWithin(*anchor.Parent()));
}

bool HasMoreRoomAbove(Rect spot) { return spot.Center().Y < Node::World().WorldRect().Center().Y; }
bool IsPointedAtFromAbove(Rect spot) { return spot.Min().Y < RoomForRequest; }
// Points at wide buttons from the side, because the things that they affect are above them and should stay visible.
bool IsPointedAtFromTheSide(Rect spot) {
  const bool hasRoomAside = spot.Max().X + RoomForFinger < Node::World().WorldRect().Max().X;
  return hasRoomAside && spot.Size().X > 2.5f * spot.Size().Y;
}

// The node's pivot must be in its middle.
void Cover(Node& node, Vector2 min, Vector2 max) {
  node.SetSize({std::max(max.X - min.X, 0.f), std::max(max.Y - min.Y, 0.f)});
  node.SetPosition((min + max) * 0.5f);
}

}  // namespace

void TutorialSpotlight::Describe(Description<TutorialSpotlight>& type) {
  type.Members<&TutorialSpotlight::_veil, &TutorialSpotlight::_shades, &TutorialSpotlight::_spot,
               &TutorialSpotlight::_speech, &TutorialSpotlight::_isPointing, &TutorialSpotlight::_speaksAtBottom,
               &TutorialSpotlight::_speaksAtTop>();
}

void TutorialSpotlight::LateUpdate() {
  const Ptr<Node> target = TutorialItemLink::CurrentTarget(_needs->Tutorial);
  // While input is locked, the veil stays as it is, because then it can't be found out what covers the target.
  _veil->SetActive(!_isPointing ||
                   (target && (TheInput().IsLocked() ? _veil->IsActiveSelf() : CanTapThroughShades(*target))));
  _spot->SetActive(static_cast<bool>(target));
  LayOutRound(target ? target->WorldRect() : Rect::Around(GetNode().WorldRect().Center(), {}));
}

void TutorialSpotlight::OnDisable() { _veil->SetActive(false); }

bool TutorialSpotlight::CanTapThroughShades(const Node& target) const {
  for (const auto& shade : _shades) shade->SetTakesTaps(false);
  const bool canTap = TakesATap(target);
  for (const auto& shade : _shades) shade->SetTakesTaps(true);
  return canTap;
}

void TutorialSpotlight::LayOutRound(Rect spot) const {
  const Rect screen = GetNode().WorldRect();
  const Vector2 margin = spot.IsEmpty() ? Vector2{} : Vector2{SpotMargin, SpotMargin};
  // Rounds to whole, even numbers, because otherwise gaps would be visible between the shades.
  const auto snap = [](Vector2 point) { return Vector2{std::round(point.X / 4) * 4, std::round(point.Y / 4) * 4}; };
  const Vector2 min = snap(spot.Min() - margin), max = snap(spot.Max() + margin);
  Cover(_shades[0]->GetNode(), screen.Min(), {screen.Max().X, min.Y});
  Cover(_shades[1]->GetNode(), {screen.Min().X, max.Y}, screen.Max());
  Cover(_shades[2]->GetNode(), {screen.Min().X, min.Y}, {min.X, max.Y});
  Cover(_shades[3]->GetNode(), {max.X, min.Y}, {screen.Max().X, max.Y});
  Cover(*_spot, min, max);

  const float half = _speech->Size().Y / 2;
  const float distance = (_isPointing ? SpeechGap + RoomForFinger : GapToRead) + half;
  const bool isAbove = _isPointing ? IsPointedAtFromAbove(spot) : HasMoreRoomAbove(spot);
  const float lowest = half + ScreenMargin, highest = screen.Max().Y - half - ScreenMargin;
  const float beside = std::clamp(isAbove ? max.Y + distance : min.Y - distance, lowest, highest);
  const float y = _speaksAtTop ? highest : _speaksAtBottom ? half + SpotMargin : beside;
  _speech->SetPosition({screen.Center().X, y});
}

void TutorialFinger::Describe(Description<TutorialFinger>& type) { type.Members<&TutorialFinger::_hand>(); }

void TutorialFinger::LateUpdate() {
  const Ptr<Node> target = TutorialItemLink::CurrentTarget(_needs->Tutorial);
  _hand->SetActive(target && TakesATap(*target));
  if (!target) return;

  const Rect spot = target->WorldRect();
  const bool isAside = IsPointedAtFromTheSide(spot), isAbove = IsPointedAtFromAbove(spot);
  const Vector2 above{spot.Center().X, isAbove ? spot.Max().Y : spot.Min().Y};
  GetNode().SetPosition(isAside ? Vector2{spot.Max().X, spot.Center().Y} : above);
  GetNode().SetLocalRotation({0, 0, isAside ? -90.f : 0.f});
  GetNode().SetLocalScale({1, isAside || isAbove ? 1.f : -1.f, 1});
}

}  // namespace client
