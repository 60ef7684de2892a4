// Pages side by side. The page in the middle has its full size, the others are smaller. A drag or the mouse wheel turns
// the pages. The component places the pages itself, and uses real time.
#pragma once

#include <vector>

#include "platform/motion/tween.h"
#include "platform/reactive/property.h"
#include "platform/ui/input/pointer.h"

namespace client {

class SnapScrollController final : public platform::Component, public platform::IDragHandler {
 public:
  // The present page, or the one to which it is moving.
  const platform::ReadOnlyReactiveProperty<int>& CurrentPage() const { return _currentPage; }
  const platform::ReadOnlyReactiveProperty<bool>& IsScrolling() const { return _isScrolling; }
  int PageCount() const { return static_cast<int>(_scrollItems.size()); }

  // The page becomes the last child.
  void AddScrollItem(platform::Node& page);
  // Destroys the pages.
  void ClearPages();
  // Both limit the index to existing pages. While the component is hidden, the first one moves without an animation,
  // too.
  void SetPage(int page);
  void JumpToPage(int page);

  static void Describe(platform::Description<SnapScrollController>& type);

 private:
  bool TakesDrag(platform::Vector2 direction) const override;
  void OnBeginDrag(const platform::PointerEvent& event) override;
  void OnDrag(const platform::PointerEvent& event) override;
  void OnEndDrag(const platform::PointerEvent& event) override;
  bool OnScroll(platform::Vector2 notches) override;

  void NextPage() { SetPage(_currentPage.Value() + 1); }
  void PreviousPage() { SetPage(_currentPage.Value() - 1); }
  int Clamped(int page) const;
  void MoveTo(float position);

  float _spacing = 800;       // distance between the middles of two pages
  float _minScale = 0.5f;     // for pages that are far away
  bool _standsStill = false;  // pages don't move, because there is room for all; only their sizes change
  float _snapSeconds = 0.28f;

  std::vector<platform::Weak<platform::Node>> _scrollItems;
  platform::ReactiveProperty<int> _currentPage;
  platform::ReactiveProperty<bool> _isScrolling;
  float _position = 0;  // in pages
  float _positionAtGrip = 0;
  platform::Tween _snap;
};

}  // namespace client
