// Pages side by side, of which one is in the middle at full size while its neighbours shrink. A drag or the wheel turns
// to another. It places its pages itself, and runs on the real clock.
#pragma once

#include <vector>

#include "platform/motion/tween.h"
#include "platform/reactive/property.h"
#include "platform/ui/input/pointer.h"

namespace client {

class SnapScrollController final : public platform::Component, public platform::IDragHandler {
 public:
  // The one that it is at, or on its way to.
  const platform::ReadOnlyReactiveProperty<int>& CurrentPage() const { return _currentPage; }
  const platform::ReadOnlyReactiveProperty<bool>& IsScrolling() const { return _isScrolling; }
  int PageCount() const { return static_cast<int>(_scrollItems.size()); }

  // It becomes the last child.
  void AddScrollItem(platform::Node& page);
  // Destroys them.
  void ClearPages();
  // Both clamp. While it is hidden, the first jumps too.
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

  float _spacing = 800;       // from the middle of one page to that of the next
  float _minScale = 0.5f;     // of a page that is far away
  bool _standsStill = false;  // where there is room for all pages, only their sizes tell which is current
  float _snapSeconds = 0.28f;

  std::vector<platform::Weak<platform::Node>> _scrollItems;
  platform::ReactiveProperty<int> _currentPage;
  platform::ReactiveProperty<bool> _isScrolling;
  float _position = 0;  // in pages
  float _positionAtGrip = 0;
  platform::Tween _snap;
};

}  // namespace client
