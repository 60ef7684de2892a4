// Ways to bring one element of a screen out from under a dimming overlay for a while.
#pragma once

#include "client/ui/ordering/canvas_order.h"
#include "platform/motion/ease.h"

namespace client {

class UIHighlighter final : public platform::Component {
 public:
  bool IsHighlighted() const { return _isHighlighted; }

  // Lifts its node to that layer until the hold ends. A second highlight is an error, and leaves the first as it is.
  platform::Hold Highlight(CanvasSortingOrderType order, int offset,
                           std::optional<TutorialCanvasSortingOrderType> tutorialLayer = {});
  // The node is put back at the end of the frame, unless it is highlighted anew by then.
  void UnHighlight();
  // Moves a highlighted node to another layer.
  void HighlightAction(CanvasSortingOrderType order, int offset,
                       std::optional<TutorialCanvasSortingOrderType> tutorialLayer = {});

 private:
  // How the node was before.
  struct Original {
    bool HadCanvas = false;
    std::optional<int> Order;
    std::optional<CanvasSortingOrderType> Layer;  // absent if it had no sorter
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

// On an overlay that is otherwise inactive: carries an element over it to a destination, then puts it back.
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
