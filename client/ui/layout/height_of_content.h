// Makes a list as high as its content, up to a limit. A longer list scrolls. Its lower edge then cuts a row in two,
// because an edge between two rows would look like the end of the list.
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
  platform::Weak<platform::Node> _button;  // below the list, which is lower while it is shown
};

}  // namespace client
