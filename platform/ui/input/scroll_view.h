// Moves its content within the content's parent, which usually masks it. It follows drags and the wheel, glides on when
// it is let go, and runs on the real clock. Disabled, it leaves drags to whatever is above it.
#pragma once

#include <cstdint>

#include "platform/ui/input/pointer.h"

namespace platform {

class ScrollView : public Component, public IDragHandler {
 public:
  Node& Content() const { return *_content; }
  Node& Viewport() const { return *_content->Parent(); }

  // (0, 0) shows the content's lower left corner and (1, 1) its upper right one. Where all of it fits, (0, 1).
  Vector2 NormalizedPosition() const;
  void SetNormalizedPosition(Vector2 position);
  // Whether any of that node lies within the viewport.
  bool Shows(const Node& item) const { return item.WorldRect().Overlaps(Viewport().WorldRect()); }

  bool IsDragged() const { return _isDragged; }
  Vector2 Velocity() const { return _velocity; }
  void StopMovement() { _velocity = {}; }

  Event<> DragBegan;
  Event<> DragEnded;
  // In late update, whoever has moved the content.
  Event<Vector2> ValueChanged;

  static void Describe(Description<ScrollView>& type);

 protected:
  bool TakesDrag(Vector2 direction) const override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  bool OnScroll(Vector2 notches) override;
  void LateUpdate() override;
  void OnDisable() override;

 private:
  // The anchored positions between which the content covers the viewport.
  Rect Range() const;
  void FadeEdges(const Rect& range) const;
  bool Scrolls(int axis) const { return axis == 0 ? _horizontal : _vertical; }
  void Glide(float seconds);

  Weak<Node> _content;
  bool _horizontal = false;
  bool _vertical = true;
  bool _elastic = true;
  bool _inertia = true;
  float _fade = 0;  // how much of the viewport, if it has a mask, fades where the content goes on above or below

  bool _isDragged = false;
  Vector2 _grip;  // the content's position less the pointer's, when the drag began
  Vector2 _velocity;
  Vector2 _lastPosition;
  Rect _lastRange;
};

}  // namespace platform
