#include "client/ui/ordering/canvas_order.h"

#include <algorithm>

#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/tap_map.h"

namespace client {

using namespace platform;

namespace {

constexpr int HighestOffset = 9;

int OrderInEffect(const Node& node) {
  const Ptr<Canvas> canvas = node.Get<Canvas>();
  if (canvas && canvas->Order()) return *canvas->Order();
  return node.Parent() ? OrderInEffect(*node.Parent()) : 0;
}

}  // namespace

bool IsScreenCovered(CanvasSortingOrderType lowest, CanvasSortingOrderType highest) {
  return TapMap().IsScreenCovered(static_cast<int>(lowest), static_cast<int>(highest) + HighestOffset);
}

bool AreTabsCovered() {
  constexpr int RelicsSheet = static_cast<int>(CanvasSortingOrderType::AboveNavigationBar) + HighestOffset;
  return TapMap().IsScreenCovered(static_cast<int>(CanvasSortingOrderType::LobbyPopup1), RelicsSheet - 1);
}

void CanvasOrderSorter::Describe(Description<CanvasOrderSorter>& type) {
  type.Members<&CanvasOrderSorter::_canvas, &CanvasOrderSorter::_canvasSortingOrder,
               &CanvasOrderSorter::_sortingOrderOffset, &CanvasOrderSorter::_tutorialCanvasSortingOrderType>()
      .Tagged(Shorthand{"_canvasSortingOrder"});
}

void CanvasOrderSorter::SetSortingOrder(CanvasSortingOrderType layer, int offset,
                                        std::optional<TutorialCanvasSortingOrderType> tutorialLayer) {
  _canvasSortingOrder = layer;
  _sortingOrderOffset = std::clamp(offset, 0, HighestOffset);
  _tutorialCanvasSortingOrderType = tutorialLayer;
  if (!_canvas) _canvas = GetNode().Get<Canvas>();
  SyncSortingOrder();
}

void CanvasOrderSorter::SyncSortingOrder() {
  if (!_canvas) return Log::Warning("Canvas is null for CanvasSortingOrder", this);
  const auto tutorialLayer = _tutorialCanvasSortingOrderType.value_or(TutorialCanvasSortingOrderType{});
  const int order = static_cast<int>(_canvasSortingOrder) + static_cast<int>(tutorialLayer) + _sortingOrderOffset;
  if (order != OrderInEffect(_canvas->GetNode())) _canvas->SetOrder(order);
}

// Sets the order at once, because the first update may come a frame after the canvas is first drawn.
void CanvasOrderSorter::OnEnable() {
  if (_canvas) SyncSortingOrder();
}

void EditorCanvasSorterValidator::Describe(Description<EditorCanvasSorterValidator>& type) {
  type.Members<&EditorCanvasSorterValidator::_disableSearch>();
}

void EditorCanvasSorterValidator::Awake() {
#ifdef NDEBUG
  Destroy();
#endif
}

void EditorCanvasSorterValidator::Update() {
  if (_disableSearch || std::exchange(_searchedRevision, Node::Revision()) == Node::Revision()) return;
  std::erase(_openedCanvases, nullptr);
  SearchBelow(Node::World());
}

// Searches only down to the outermost canvases, because nearly every frame changes something below them.
void EditorCanvasSorterValidator::SearchBelow(const Node& parent) {
  for (const Ref<Node>& node : parent.Children()) {
    const Ptr<Canvas> canvas = node->Get<Canvas>();
    canvas ? Inspect(*canvas) : SearchBelow(*node);
  }
}

void EditorCanvasSorterValidator::Inspect(Canvas& canvas) {
  const Node& node = canvas.GetNode();
  if (node.Get<CanvasOrderSorter>() || node.Get<InheritCanvasOrder>()) return;
  if (std::ranges::count(_openedCanvases, &canvas, &Weak<Canvas>::Get) != 0) return;
  _openedCanvases.emplace_back(canvas);
  Log::Error(
      "Canvas without the component CanvasOrderSorter has been found! please add the component to the object: \"" +
          node.Name() + "\" immediately!",
      &node);
}

}  // namespace client
