// Components for a ScrollView or its items.
#pragma once

#include <vector>

#include "platform/reactive/property.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/scroll_view.h"

namespace platform {
class CanvasGroup;
}

namespace client {

// Transparent while it isn't visible in the list. It still takes taps.
class ScrollRectCullerItem : public platform::Component {
 public:
  const platform::ReadOnlyReactiveProperty<bool>& IsVisible() const { return _isVisible; }
  void SetVisible(bool visible);

  static void Describe(platform::Description<ScrollRectCullerItem>& type);

 private:
  platform::Weak<platform::CanvasGroup> _canvasGroup;
  platform::ReactiveProperty<bool> _isVisible;
};

// Tells the items of a long list whether they are visible or nearly visible.
class ScrollRectCuller final : public platform::Component {
 public:
  // Searches for its items again.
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

// Scrolls its list to the top or to another position whenever it is shown.
class ScrollRectEnableResetter final : public platform::Component {
 public:
  static void Describe(platform::Description<ScrollRectEnableResetter>& type);

 private:
  void OnEnable() override;

  platform::Weak<platform::ScrollView> _scrollRect;
  platform::Vector2 _resetPosition{1, 1};
};

// Takes taps without the looks and sounds of a button.
class ClickableScrollRectItem final : public platform::Component, public platform::IPointerHandler {
 public:
  static void Describe(platform::Description<ClickableScrollRectItem>& type);

 private:
  void OnPointerClick(const platform::PointerEvent&) override;

  std::vector<platform::Reaction> _onPointerClicked;
};

}  // namespace client
