// Stands its node so far below its parent's middle: `GrowsUpwards: 760`. So the buttons at its end keep their place,
// whatever stands above them. What is too high for that sinks until its top fits.
#pragma once

#include "platform/ui/layout.h"

namespace client {

class GrowsUpwards final : public platform::LayoutDriver {
 public:
  static void Describe(platform::Description<GrowsUpwards>& type);

 private:
  void Arrange(int axis, bool isForced) override;
  // Its own size comes first.
  bool PlacesChildren() const override { return true; }

  float _below = 0;
  float _roomAbove = 60;
};

}  // namespace client
