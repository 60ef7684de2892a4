/*
 * Keeps one fractional position, counted in pages, from which MoveTo derives the place and scale
 * of each page. A drag changes the position directly. The wheel and the end of a drag go through
 * SetPage, which animates towards a whole page and announces it as current when the movement
 * starts. A new drag or page change first kills the running tween, so that the two don't both
 * write the position.
 */
#include "client/ui/scroll/snap_scroll.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

// Both in pages: the length of a drag that turns the page, and how far a drag can go beyond the first and last page.
constexpr float DragThatTurnsAPage = 0.12f;
constexpr float SlackAtTheEnds = 0.2f;

}  // namespace

void SnapScrollController::Describe(Description<SnapScrollController>& type) {
  type.Members<&SnapScrollController::_spacing, &SnapScrollController::_minScale, &SnapScrollController::_standsStill,
               &SnapScrollController::_snapSeconds>()
      .Tagged(Operation::Of<&SnapScrollController::NextPage>())
      .Tagged(Operation::Of<&SnapScrollController::PreviousPage>());
}

void SnapScrollController::AddScrollItem(Node& page) {
  page.SetParent(GetNode());
  _scrollItems.emplace_back(page);
  MoveTo(_position);
}

void SnapScrollController::ClearPages() {
  for (const Weak<Node>& page : std::exchange(_scrollItems, {})) {
    page->SetActive(false);
    page->Destroy();
  }
}

void SnapScrollController::SetPage(int page) {
  page = Clamped(page);
  // Being exactly on the page already needs no tween, but JumpToPage still has to end the
  // scrolling state that a drag began.
  if (!IsActiveAndEnabled() || _position == static_cast<float>(page)) return JumpToPage(page);
  _snap.Kill();
  _snap = TweenValue(_position, static_cast<float>(page), _snapSeconds, [this](float position) { MoveTo(position); })
              .SetClock(Clock::Real)
              .SetTarget(*this)
              .OnComplete([this] { _isScrolling.Set(false); });
  _isScrolling.Set(true);
  _currentPage.Set(page);
}

void SnapScrollController::JumpToPage(int page) {
  _snap.Kill();
  MoveTo(static_cast<float>(Clamped(page)));
  _isScrolling.Set(false);
  _currentPage.Set(Clamped(page));
}

bool SnapScrollController::TakesDrag(Vector2 direction) const { return std::abs(direction.X) > std::abs(direction.Y); }

void SnapScrollController::OnBeginDrag(const PointerEvent&) {
  _snap.Kill();
  _positionAtGrip = _position;
  _isScrolling.Set(true);
}

void SnapScrollController::OnDrag(const PointerEvent& event) {
  const float position = _positionAtGrip + (event.PressPosition.X - event.Position.X) / _spacing;
  // Clamped(PageCount()) is the last index, or 0 without pages. Three pages allow positions from
  // -0.2 to 2.2.
  MoveTo(std::clamp(position, -SlackAtTheEnds, static_cast<float>(Clamped(PageCount())) + SlackAtTheEnds));
}

void SnapScrollController::OnEndDrag(const PointerEvent&) {
  // Shifts the rounding point in the direction of the drag. From page 1, a drag to 1.15 gives 1.53
  // and turns to page 2, while 1.1 gives 1.48 and falls back to page 1.
  const float lead = std::copysign(0.5f - DragThatTurnsAPage, _position - _positionAtGrip);
  SetPage(static_cast<int>(std::lround(_position + lead)));
}

bool SnapScrollController::OnScroll(Vector2 notches) {
  const float turn = notches.X - notches.Y;
  // Notches that arrive during a drag or an animation are dropped, so they don't add up to several
  // pages.
  if (turn != 0 && !_isScrolling.Value()) turn > 0 ? NextPage() : PreviousPage();
  return true;
}

// The lower limit is applied last, so an empty list gives 0 and not -1.
int SnapScrollController::Clamped(int page) const { return std::max(std::min(page, PageCount() - 1), 0); }

void SnapScrollController::MoveTo(float position) {
  _position = position;
  const auto count = static_cast<float>(PageCount());
  const float middle = _standsStill ? (count - 1) / 2 : position;
  for (int i = 0; i < PageCount(); ++i) {
    const float pagesAway = static_cast<float>(i) - position;
    // Pages have their smallest size when their distance is 2/n of the whole length.
    const float distance = count > 1 ? std::min(std::abs(pagesAway) / (count - 1) * count / 2, 1.0f) : 0;
    // With five pages and a _minScale of 0.5, a neighbour has distance 1 / 4 * 5 / 2 = 0.625 and
    // scale 0.6875; from two pages away the scale is 0.5.
    const float scale = std::lerp(1.0f, _minScale, distance);
    _scrollItems[i]->SetAnchoredPosition({(static_cast<float>(i) - middle) * _spacing, 0});
    _scrollItems[i]->SetLocalScale({scale, scale, 1});
  }
}

}  // namespace client
