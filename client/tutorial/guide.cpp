/*
 * Shades the screen around a target node and puts words beside it, either until a tap (Say) or for
 * as long as a hold is kept (PointAt). Both go through Begin, which only stores the cues.
 * LateUpdate then chooses a cue, finds its node afresh, lays out the shades and shows it, so the
 * picture follows a target that moves or vanishes. _shown points into _cues, so it must be reset
 * before they change.
 */
#include "client/tutorial/guide.h"

#include "client/ui/descriptions/description_parser.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/pointer.h"
#include "platform/ui/label.h"

namespace client {

using platform::Node;
using platform::Ptr;
using platform::Rect;
using platform::Vector2;

namespace {

constexpr float SpotMargin = 6;
constexpr float BubbleGap = 60;
constexpr float RoomForFinger = 90;

// Depth first, and the first match wins. An inactive node rules out its whole subtree, and a node
// refused by isWanted is still searched below.
Ptr<Node> FindActive(Node& node, std::string_view name, const std::function<bool(const Node&)>& isWanted) {
  if (!node.IsActive()) return nullptr;
  if (node.Name() == name && isWanted(node)) return node;
  for (const platform::Ref<Node>& child : node.Children()) {
    if (const Ptr<Node> found = FindActive(*child, name, isWanted)) return found;
  }
  return nullptr;
}

// Tests the centre alone: whatever takes a tap there must lie within the node, so a popup over it
// makes this false.
bool TakesATap(const Node& node) {
  const Ptr<Node> handler = platform::Pointer::TargetAt(node.WorldRect().Center());
  return handler && handler->IsWithin(node) && platform::Pointer::IsInteractable(*handler);
}

// Of a node whose pivot is its middle.
void Cover(Node& node, Vector2 min, Vector2 max) {
  // A spot that reaches past the screen's edge would give its shade a negative size; it shrinks to
  // nothing instead.
  node.SetSize({std::max(max.X - min.X, 0.f), std::max(max.Y - min.Y, 0.f)});
  node.SetPosition((min + max) * 0.5f);
}

}  // namespace

platform::Task<> TutorialGuide::Say(Cue cue) {
  // Kept in a local so that the cue stays up until the tap has come and the coroutine ends.
  const platform::Hold saying = Begin({std::move(cue)}, /*isPointing=*/false);
  co_await platform::AwaitFirstValue<platform::Unit>(_tapped);
}

platform::Hold TutorialGuide::PointAt(std::vector<Cue> cues) { return Begin(std::move(cues), /*isPointing=*/true); }

platform::Hold TutorialGuide::Begin(std::vector<Cue> cues, bool isPointing) {
  // Comes before the cues are replaced: a new cue could land at the old address, and Show would
  // take it for the one already up.
  Show(nullptr);
  _cues = std::move(cues);
  _isPointing = isPointing;
  // Held weakly, as the guide may be gone before the hold is released.
  return platform::Hold([self = platform::Weak<TutorialGuide>(*this)] {
    if (!self) return;
    self->Show(nullptr);
    self->_cues.clear();
  });
}

void TutorialGuide::LateUpdate() {
  // From the back, so the last cue with a tappable target wins and earlier ones are fallbacks.
  // When speaking, a missing target does not rule a cue out.
  for (auto cue = _cues.rbegin(); cue != _cues.rend(); ++cue) {
    const Ptr<Node> target = FindTarget(*cue);
    if (!target && _isPointing) continue;
    const Vector2 middle = GetNode().WorldRect().Center();
    // Without a target, the empty rectangle lets the shades close over the whole screen.
    LayOutRound(target ? target->WorldRect() : Rect::Around(middle, {}));
    _spot->SetActive(static_cast<bool>(target));
    return Show(&*cue);
  }
  Show(nullptr);
}

Ptr<Node> TutorialGuide::FindTarget(const Cue& cue) const {
  if (cue.Target.empty()) return nullptr;
  if (!_isPointing) return FindActive(Node::World(), cue.Target, [](const Node&) { return true; });

  // The shades would catch the test tap themselves, so they step aside for the search. They must
  // take taps again before this returns, or taps beside the target would get through.
  for (const auto& shade : _shades) shade->SetTakesTaps(false);
  const Ptr<Node> target = FindActive(Node::World(), cue.Target, TakesATap);
  for (const auto& shade : _shades) shade->SetTakesTaps(true);
  return target;
}

void TutorialGuide::Show(const Cue* cue) {
  // LateUpdate calls this repeatedly; comparing addresses keeps the entrance and OnShown to once
  // per showing.
  if (std::exchange(_shown, cue) == cue) return;
  // Its entrance plays for each cue.
  if (_veil) _veil->SetActive(false);
  if (!cue) return;
  _words->SetText(_parser->ParseDescription(platform::TheLocalization().Translate(cue->Term)));
  _finger->SetActive(_isPointing);
  for (const auto& part : _whileSaying) part->SetActive(!_isPointing);
  _veil->SetActive(true);
  if (cue->OnShown) cue->OnShown();
}

void TutorialGuide::LayOutRound(Rect spot) const {
  const Rect screen = GetNode().WorldRect();
  const Vector2 margin = spot.IsEmpty() ? Vector2{} : Vector2{SpotMargin, SpotMargin};
  // On whole, even numbers, the shades meet without a seam.
  const auto snap = [](Vector2 point) { return Vector2{std::round(point.X / 4) * 4, std::round(point.Y / 4) * 4}; };
  // Edges from 103 to 201 widen to 97 and 207, then snap to 96 and 208. Snapping shifts an edge by
  // 2 at most, so some margin remains.
  const Vector2 min = snap(spot.Min() - margin), max = snap(spot.Max() + margin);
  Cover(_shades[0]->GetNode(), screen.Min(), {screen.Max().X, min.Y});
  Cover(_shades[1]->GetNode(), {screen.Min().X, max.Y}, screen.Max());
  // The side shades span only the spot's height, since the first two already take the full width.
  Cover(_shades[2]->GetNode(), {screen.Min().X, min.Y}, {min.X, max.Y});
  Cover(_shades[3]->GetNode(), {max.X, min.Y}, {screen.Max().X, max.Y});
  Cover(*_spot, min, max);

  // The finger comes from where the bubble is, which is where there is more room.
  const bool isAbove = spot.Center().Y <= screen.Center().Y;
  // Measured to the bubble's middle, hence half its height: one 200 high stands 60 + 90 + 100 =
  // 250 from the spot when pointing, 160 when speaking.
  const float distance = BubbleGap + (_isPointing ? RoomForFinger : 0) + _bubble->Size().Y / 2;
  _bubble->SetPosition({screen.Center().X, isAbove ? max.Y + distance : min.Y - distance});
  _finger->SetPosition({spot.Center().X, isAbove ? max.Y : min.Y});
  _finger->SetLocalScale({1, isAbove ? 1.f : -1.f, 1});
}

void TutorialGuide::Describe(platform::Description<TutorialGuide>& type) {
  type.Base<SingletonBase>()
      .Member<&TutorialGuide::_veil>("_veil")
      .Member<&TutorialGuide::_shades>("_shades")
      .Member<&TutorialGuide::_spot>("_spot")
      .Member<&TutorialGuide::_finger>("_finger")
      .Member<&TutorialGuide::_bubble>("_bubble")
      .Member<&TutorialGuide::_words>("_words")
      .Member<&TutorialGuide::_whileSaying>("_whileSaying")
      .Tagged(platform::Operation::Of<&TutorialGuide::OnTapped>("OnTapped"));
}

}  // namespace client
