// Moves its content inside the content's parent, which usually has a mask. It follows drags and the mouse wheel, and
// continues to move for a while when it is released. It uses the real clock. If it is disabled, drags go to the
// handlers above it.
#pragma once

#include <cstdint>

#include "platform/ui/input/pointer.h"

namespace platform {

class ScrollView : public Component, public IDragHandler {
 public:
  Node& Content() const { return *_content; }
  Node& Viewport() const { return *_content->Parent(); }

  // (0, 0) shows the lower left corner of the content, and (1, 1) the upper right one. If all of the content fits, the
  // value is (0, 1).
  Vector2 NormalizedPosition() const;
  void SetNormalizedPosition(Vector2 position);
  // Whether the item is at least partly inside the viewport.
  bool Shows(const Node& item) const { return item.WorldRect().Overlaps(Viewport().WorldRect()); }

  bool IsDragged() const { return _isDragged; }
  Vector2 Velocity() const { return _velocity; }
  void StopMovement() { _velocity = {}; }

  Event<> DragBegan;
  Event<> DragEnded;
  // Raised in late update, for movements by the player and by code.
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
  // The content's anchored positions at which it covers the viewport.
  Rect Range() const;
  void FadeEdges(const Rect& range) const;
  bool Scrolls(int axis) const { return axis == 0 ? _horizontal : _vertical; }
  void Glide(float seconds);

  Weak<Node> _content;
  bool _horizontal = false;
  bool _vertical = true;
  bool _elastic = true;
  bool _inertia = true;
  float _fade = 0;  // if the viewport has a mask, this much of it fades at an edge beyond which there is more content

  bool _isDragged = false;
  Vector2 _grip;  // the position of the content relative to the pointer when the drag started
  Vector2 _velocity;
  Vector2 _lastPosition;
  Rect _lastRange;
};

}  // namespace platform
