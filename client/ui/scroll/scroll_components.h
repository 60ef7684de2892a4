// What stands beside a ScrollView, or on its items.
#pragma once

#include <vector>

#include "platform/reactive/property.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/scroll_view.h"

namespace platform {
class CanvasGroup;
}

namespace client {

// Transparent while it is out of sight; it still takes taps.
class ScrollRectCullerItem : public platform::Component {
 public:
  const platform::ReadOnlyReactiveProperty<bool>& IsVisible() const { return _isVisible; }
  void SetVisible(bool visible);

  static void Describe(platform::Description<ScrollRectCullerItem>& type);

 private:
  platform::Weak<platform::CanvasGroup> _canvasGroup;
  platform::ReactiveProperty<bool> _isVisible;
};

// Tells the items of a long list whether they are in sight, or nearly.
class ScrollRectCuller final : public platform::Component {
 public:
  // Looks for its items anew.
  platform::Task<> Refresh();

  static void Describe(platform::Description<ScrollRectCuller>& type);

 private:
  void OnEnable() override;
  void Cull();

  float _verticalBufferY = 50;
  float _verticalBufferX = 10;
  platform::Weak<platform::Node> _contentHolder;
  bool _refreshWhenEnabled = true;
  platform::Weak<platform::ScrollView> _scrollRect;
  std::vector<platform::Weak<ScrollRectCullerItem>> _children;
  platform::Subscription _scrolling;
};

// One that can be kept from being dragged. The wheel still turns it.
class ScrollRectExtended final : public platform::ScrollView {
 public:
  void EnableScrolling(bool enableScrolling) { _scrollingEnabled = enableScrolling; }

 private:
  // The end of a drag always gets through, or a list that is stopped midway would count as held for ever.
  void OnBeginDrag(const platform::PointerEvent& event) override;
  void OnDrag(const platform::PointerEvent& event) override;

  bool _scrollingEnabled = true;
};

// Puts its list back to the top, or elsewhere, whenever it is shown.
class ScrollRectEnableResetter final : public platform::Component {
 public:
  static void Describe(platform::Description<ScrollRectEnableResetter>& type);

 private:
  void OnEnable() override;

  platform::Weak<platform::ScrollView> _scrollRect;
  platform::Vector2 _resetPosition{1, 1};
};

// Takes clicks without looking or sounding like a button.
class ClickableScrollRectItem final : public platform::Component, public platform::IPointerHandler {
 public:
  static void Describe(platform::Description<ClickableScrollRectItem>& type);

 private:
  void OnPointerClick(const platform::PointerEvent&) override;

  std::vector<platform::Reaction> _onPointerClicked;
};

}  // namespace client
