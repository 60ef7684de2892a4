// Components that show one element of a screen above a dark overlay for a while.
#pragma once

#include "client/ui/ordering/canvas_order.h"
#include "platform/motion/ease.h"

namespace client {

class UIHighlighter final : public platform::Component {
 public:
  bool IsHighlighted() const { return _isHighlighted; }

  // Puts the node into that layer until the hold ends. If it is highlighted already, that is an error and changes
  // nothing.
  platform::Hold Highlight(CanvasSortingOrderType order, int offset,
                           std::optional<TutorialCanvasSortingOrderType> tutorialLayer = {});
  // Puts the node back at the end of the frame, unless it has been highlighted again.
  void UnHighlight();
  // Moves a highlighted node to another layer.
  void HighlightAction(CanvasSortingOrderType order, int offset,
                       std::optional<TutorialCanvasSortingOrderType> tutorialLayer = {});

 private:
  // The node's state before the highlight.
  struct Original {
    bool HadCanvas = false;
    std::optional<int> Order;
    std::optional<CanvasSortingOrderType> Layer;  // absent if it had no CanvasOrderSorter
    int Offset = 0;
  };

  void OnDestroy() override { Restore(); }
  void Prepare();
  platform::Task<> RestoreAtEndOfFrame();
  void Restore();

  bool _isHighlighted = false;
  int _highlightCount = 0;
  std::optional<Original> _original;
};

// A component of an overlay that is normally inactive. Moves an element to a place above the overlay, and later puts it
// back.
class RectTransformMoverInOverlayCanvas final : public platform::Component {
 public:
  platform::Task<> MoveObject();

  static void Describe(platform::Description<RectTransformMoverInOverlayCanvas>& type);

 private:
  platform::Weak<platform::Node> _objectToMove;
  platform::Weak<platform::Node> _destination;
  float _duration = 0;
  platform::TweenEase _curve;
};

}  // namespace client
