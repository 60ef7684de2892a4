#include "client/ui/layout/height_of_content.h"

#include <algorithm>

#include "platform/scene/component_type.h"

namespace client {

platform::Wish HeightOfContent::Measure(int axis) {
  if (axis == 0) return {};
  const float height = std::min(_most, platform::MeasureContent(*_content, axis).Preferred);
  return {height, height};
}

void HeightOfContent::Describe(platform::Description<HeightOfContent>& type) {
  type.Members<&HeightOfContent::_content, &HeightOfContent::_most>().Tagged(platform::Shorthand{"_most"});
}

}  // namespace client
