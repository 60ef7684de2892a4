#pragma once

#include "platform/ui/input/scroll_view.h"

namespace client {

// A ScrollView whose dragging can be disabled. The mouse wheel still works.
class ScrollRectExtended final : public platform::ScrollView {
 public:
  void EnableScrolling(bool enableScrolling) { _scrollingEnabled = enableScrolling; }

 private:
  // Always handles the end of a drag. Otherwise a list that is disabled during a drag would stay in that state for
  // ever.
  void OnBeginDrag(const platform::PointerEvent& event) override;
  void OnDrag(const platform::PointerEvent& event) override;

  bool _scrollingEnabled = true;
};

}  // namespace client
