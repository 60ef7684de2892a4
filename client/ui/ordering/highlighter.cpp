#include "client/ui/ordering/highlighter.h"

#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

Hold UIHighlighter::Highlight(CanvasSortingOrderType order, int offset,
                              std::optional<TutorialCanvasSortingOrderType> tutorialLayer) {
  if (std::exchange(_isHighlighted, true)) {
    Log::Error("impossible flow, not suppose to be able to get here", this);
  } else {
    ++_highlightCount;
    if (!_original) Prepare();
    HighlightAction(order, offset, tutorialLayer);
  }
  return Hold([self = Weak<UIHighlighter>(this), number = _highlightCount] {
    if (self && self->_isHighlighted && self->_highlightCount == number) self->UnHighlight();
  });
}

void UIHighlighter::UnHighlight() {
  if (!std::exchange(_isHighlighted, false)) return Log::Error("tried to unhighlight when not highlighted!", this);
  RestoreAtEndOfFrame().Forget();
}

void UIHighlighter::HighlightAction(CanvasSortingOrderType order, int offset,
                                    std::optional<TutorialCanvasSortingOrderType> tutorialLayer) {
  GetNode().Get<CanvasOrderSorter>()->SetSortingOrder(order, offset, tutorialLayer);
}

void UIHighlighter::Prepare() {
  Original& original = _original.emplace(Original{});
  const Ptr<const Canvas> canvas = GetNode().Get<Canvas>();
  original.HadCanvas = static_cast<bool>(canvas);
  original.Order = canvas ? canvas->Order() : GetNode().Add<Canvas>(std::nullopt).Order();
  if (const Ptr<CanvasOrderSorter> sorter = GetNode().Get<CanvasOrderSorter>()) {
    original.Layer = sorter->CanvasSortingOrder();
    original.Offset = sorter->SortingOrderOffset();
  } else {
    GetNode().Add<CanvasOrderSorter>();
  }
}

// Waits until just before destruction, so that a new highlight doesn't use a canvas that is being destroyed.
Task<> UIHighlighter::RestoreAtEndOfFrame() {
  co_await Application::Loop().Yield(FramePhase::Destruction);
  if (!_isHighlighted) Restore();
}

void UIHighlighter::Restore() {
  const std::optional<Original> original = std::exchange(_original, std::nullopt);
  const Ptr<Canvas> canvas = GetNode().Get<Canvas>();
  const Ptr<CanvasOrderSorter> sorter = GetNode().Get<CanvasOrderSorter>();
  if (!original || !canvas || !sorter) return;
  original->Layer ? sorter->SetSortingOrder(*original->Layer, original->Offset) : sorter->Destroy();
  original->HadCanvas ? canvas->SetOrder(original->Order) : canvas->Destroy();
}

void RectTransformMoverInOverlayCanvas::Describe(Description<RectTransformMoverInOverlayCanvas>& type) {
  using Mover = RectTransformMoverInOverlayCanvas;
  type.Members<&Mover::_objectToMove, &Mover::_destination, &Mover::_duration, &Mover::_curve>();
}

Task<> RectTransformMoverInOverlayCanvas::MoveObject() {
  GetNode().SetActive(true);
  _objectToMove->SetActive(true);
  const Weak<Node> parent = _objectToMove->Parent();
  const Vector2 position = _objectToMove->Position();
  _objectToMove->SetParent(GetNode(), Keep::WorldPlacement);
  co_await TweenPosition(*_objectToMove, _destination->Position(), _duration).SetEase(_curve);
  if (_objectToMove && parent) {
    _objectToMove->SetParent(*parent, Keep::WorldPlacement);
    _objectToMove->SetPosition(position);
  }
  GetNode().SetActive(false);
}

}  // namespace client
