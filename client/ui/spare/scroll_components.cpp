/*
 * Reacts to scrolling, showing and tapping in scroll lists. ScrollRectCuller collects its items in
 * Refresh, then tests each one against an enlarged viewport after a short delay and on every
 * scroll. Each item turns the answer into transparency and a reactive property. The other two
 * components reset a list's position when enabled and run configured reactions on a tap.
 */
#include "client/ui/spare/scroll_components.h"

#include "client/ui/scroll/scroll_utils.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/layout.h"

namespace client {

using platform::Description;
using platform::PointerEvent;

void ScrollRectCullerItem::SetVisible(bool visible) {
  // The alpha changes first, so subscribers of the property find the item already shown or hidden.
  _canvasGroup->SetAlpha(visible ? 1 : 0);
  _isVisible.Set(visible);
}

void ScrollRectCullerItem::Describe(Description<ScrollRectCullerItem>& type) {
  type.Members<&ScrollRectCullerItem::_canvasGroup>();
}

void ScrollRectCuller::OnEnable() {
  if (_refreshWhenEnabled) Refresh().Forget();
}

platform::Task<> ScrollRectCuller::Refresh() {
  _scrolling = _scrollRect->ValueChanged.Add(*this, [this](platform::Vector2) { Cull(); });
  const platform::Node& holder = _contentHolder ? *_contentHolder : _scrollRect->Content();
  // The list is a snapshot. Items added later aren't culled until Refresh runs again.
  const auto items = holder.GetAllInChildren<ScrollRectCullerItem>();
  _children.assign(items.begin(), items.end());
  // Waits until the new items have their positions.
  co_await platform::Application::Loop().Delay(std::chrono::milliseconds(10));
  // The component may have been destroyed during the delay.
  if (!IsDestroyed()) Cull();
}

void ScrollRectCuller::Cull() {
  const platform::Node& viewport = _scrollRect->Viewport();
  // Negative insets enlarge the area, so items just outside already count as visible. With the
  // default buffers of 10 and 50, a viewport of 300 by 400 is tested as 320 by 500.
  const platform::Rect area =
      viewport.LocalRect().Inset({-_verticalBufferX, -_verticalBufferY, -_verticalBufferX, -_verticalBufferY});
  // Uses an index, because an item that becomes visible may change the list.
  for (std::size_t index = 0; index < _children.size(); ++index) {
    if (const auto item = _children[index]) item->SetVisible(IsImageVisibleWithinMask(item->GetNode(), viewport, area));
  }
}

void ScrollRectCuller::Describe(Description<ScrollRectCuller>& type) {
  type.Members<&ScrollRectCuller::_verticalBufferY, &ScrollRectCuller::_verticalBufferX,
               &ScrollRectCuller::_contentHolder, &ScrollRectCuller::_refreshWhenEnabled,
               &ScrollRectCuller::_scrollRect>()
      .Tagged(platform::Optional{"_contentHolder"});
}

void ScrollRectEnableResetter::OnEnable() {
  // A normalized position depends on the sizes of the content and the viewport, so the layout has
  // to be settled before it is set.
  platform::SettleLayout();
  _scrollRect->SetNormalizedPosition(_resetPosition);
}

void ScrollRectEnableResetter::Describe(Description<ScrollRectEnableResetter>& type) {
  type.Members<&ScrollRectEnableResetter::_scrollRect, &ScrollRectEnableResetter::_resetPosition>();
}

void ClickableScrollRectItem::OnPointerClick(const PointerEvent&) {
  for (const platform::Reaction& reaction : _onPointerClicked) reaction.Run();
}

void ClickableScrollRectItem::Describe(Description<ClickableScrollRectItem>& type) {
  type.Members<&ClickableScrollRectItem::_onPointerClicked>();
}

}  // namespace client
