// Lets a list be as high as what it holds, up to a height at which it scrolls. Then its end cuts a row in two: between
// two of them it would look like the end of the list.
#pragma once

#include "platform/ui/layout.h"

namespace client {

class HeightOfContent final : public platform::Component, public platform::ILayoutContent {
 public:
  platform::Wish Measure(int axis) override;
  int LayoutPriority() const override { return 1; }

  static void Describe(platform::Description<HeightOfContent>& type);

 private:
  float Fold(float all, float most) const;

  platform::Weak<platform::Node> _content;
  float _most = 760;
};

}  // namespace client
