// Places the lower edge of its node at a fixed distance below the middle of its parent: `GrowsUpwards: 760`. So buttons
// at the lower end stay in place when the content above them grows. If the node is too high, it moves down until its
// top fits.
#pragma once

#include "platform/ui/layout.h"

namespace client {

class GrowsUpwards final : public platform::LayoutDriver {
 public:
  static void Describe(platform::Description<GrowsUpwards>& type);

 private:
  void Arrange(int axis, bool isForced) override;
  // Its own size must be calculated first.
  bool PlacesChildren() const override { return true; }

  float _below = 0;
  float _roomAbove = 60;
};

}  // namespace client
