/*
 * Passes the start and the moves of a drag to ScrollView only while scrolling is enabled.
 */
#include "client/ui/scroll/scroll_rect_extended.h"

namespace client {

void ScrollRectExtended::OnBeginDrag(const platform::PointerEvent& event) {
  if (_scrollingEnabled) ScrollView::OnBeginDrag(event);
}

void ScrollRectExtended::OnDrag(const platform::PointerEvent& event) {
  if (_scrollingEnabled) ScrollView::OnDrag(event);
}

}  // namespace client
