/*
 * Fits a layout element into its parent and keeps one node placed over another. In
 * LayoutElementFitParent the setters, SetDirty and the per-frame Update all lead to Resize, which
 * also records the sizes that Update compares with later. CanvasFollowWorldObject starts from
 * Awake or Follow and then moves its node in each late update through Place. Clearing the target
 * makes the next late update disable the component, and Follow enables it again.
 */
#include "client/ui/spare/followers.h"

#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/layout.h"

namespace client {

using platform::Description;
using platform::Node;
using platform::Vector2;

void LayoutElementFitParent::SetAspectRatio(float widthByHeight) {
  _aspectRatio = widthByHeight;
  Resize();
}

void LayoutElementFitParent::SetUpdateMin(bool updateMin) {
  _updateMin = updateMin;
  Resize();
}

void LayoutElementFitParent::SetUpdatePreferred(bool updatePreferred) {
  _updatePreferred = updatePreferred;
  Resize();
}

void LayoutElementFitParent::SetDirty(bool waitForUpdate) {
  _isDirty = true;
  if (!waitForUpdate) Resize();
}

void LayoutElementFitParent::Update() {
  // With both polling flags off, only the dirty flag leads to a resize here, so a changed parent
  // then needs SetDirty.
  if (_isDirty || (_pollScreenChangesEachFrame && Node::World().Size() != _lastScreenSize) ||
      (_pollParentChangesEachFrame && GetNode().Parent()->Size() != _lastParentSize)) {
    Resize();
  }
}

void LayoutElementFitParent::Resize() {
  _isDirty = false;
  // Both sizes are stored on every resize. Otherwise the comparisons in Update would stay true and
  // resize again each frame.
  _lastScreenSize = Node::World().Size();
  const Vector2 room = _lastParentSize = GetNode().Parent()->Size();
  // The tighter side decides. In a parent of 200 by 100, ratio 1 is limited by the height and
  // gives 100 by 100, while ratio 4 is limited by the width and gives 200 by 50.
  const Vector2 size =
      room.X >= room.Y * _aspectRatio ? Vector2{room.Y * _aspectRatio, room.Y} : Vector2{room.X, room.X / _aspectRatio};
  if (_updateMin) {
    _layoutElement->SetMinWidth(size.X);
    _layoutElement->SetMinHeight(size.Y);
  }
  if (_updatePreferred) {
    _layoutElement->SetPreferredWidth(size.X);
    _layoutElement->SetPreferredHeight(size.Y);
  }
}

void LayoutElementFitParent::Describe(Description<LayoutElementFitParent>& type) {
  type.Members<&LayoutElementFitParent::_aspectRatio, &LayoutElementFitParent::_updateMin,
               &LayoutElementFitParent::_updatePreferred, &LayoutElementFitParent::_pollParentChangesEachFrame,
               &LayoutElementFitParent::_pollScreenChangesEachFrame, &LayoutElementFitParent::_layoutElement>();
}

bool IsScreenPointOnScreen(Vector2 position) {
  const Vector2 screen = Node::World().Size();
  return position.X > 0 && position.X < screen.X && position.Y > 0 && position.Y < screen.Y;
}

void CanvasFollowWorldObject::Awake() {
  if (_target) Follow(*_target, _offset);
}

void CanvasFollowWorldObject::Follow(Node& target, Vector2 offset) {
  _target = target;
  _offset = offset;
  SetEnabled(true);
  Place(/*isFirstTime=*/true);
}

void CanvasFollowWorldObject::LateUpdate() { _target ? Place(/*isFirstTime=*/false) : SetEnabled(false); }

void CanvasFollowWorldObject::Place(bool isFirstTime) {
  const Vector2 position = GetFollowPosition();
  GetNode().SetPosition(position);
  const bool isOnScreen = IsScreenPointOnScreen(position);
  // The remembered state starts as false, so without `isFirstTime` a target that begins outside of
  // the screen would neither hide the node nor notify listeners.
  if (isOnScreen == _lastOnScreenState && !isFirstTime) return;
  SetVisibility(isOnScreen);
  IsInScreen.SafeInvoke(isOnScreen);
  _lastOnScreenState = isOnScreen;
}

// Needs a target. Awake and LateUpdate check for one before they get here, and Follow sets it
// first.
Vector2 CanvasFollowWorldObject::GetFollowPosition() const { return _target->Position() + _offset; }

void CanvasFollowWorldObject::SetVisibility(bool isVisible) {
  if (const auto group = GetNode().Get<platform::CanvasGroup>()) group->SetAlpha(isVisible ? 1 : 0);
}

void CanvasFollowWorldObject::OnDestroy() {
  Destroyed.SafeInvoke(*this);
  Destroyed.RemoveAll();
}

void CanvasFollowWorldObject::Describe(Description<CanvasFollowWorldObject>& type) {
  type.Members<&CanvasFollowWorldObject::_target, &CanvasFollowWorldObject::_offset>().Tagged(
      platform::Optional{"_target"});
}

}  // namespace client
