/*
 * Computes the height that a scrolling list asks for: all of its content if that fits, otherwise a
 * height that ends inside a row. Measure derives the limit from the screen and the button, and
 * calls Fold only when the content exceeds it. The horizontal axis gets an empty wish.
 */
#include "client/ui/layout/height_of_content.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"

namespace client {

platform::Wish HeightOfContent::Measure(int axis) {
  if (axis == 0) return {};
  const float all = platform::MeasureContent(*_content, axis).Preferred;
  const float screen = platform::Canvas::RootOf(GetNode())->GetNode().Size().Y;
  // A screen 1536 high gives 760 * 0.8 = 608; from 1920 upwards the limit stays 760.
  float most = _most * std::min(1.0f, screen / 1920);  // smaller on tablets than on phones
  // The button's height comes off the limit, so a long list gets shorter by that much while the
  // button takes part in the layout.
  if (_button && platform::TakesPartInLayout(*_button)) most -= platform::MeasureChild(*_button, 1).Wish.Preferred;
  const float height = all > most ? Fold(all, most) : all;
  return {height, height};
}

float HeightOfContent::Fold(float all, float most) const {
  constexpr float Telling = 0.4f;  // the visible part of a row that shows that the list continues
  std::vector<float> rows;
  for (const auto& row : _content->Children()) {
    if (platform::TakesPartInLayout(*row)) rows.push_back(platform::MeasureChild(*row, 1).Wish.Preferred);
  }
  // Everything in the content that isn't a row, such as spacing, is spread evenly over the rows.
  const float gap = (all - std::accumulate(rows.begin(), rows.end(), 0.0f)) / static_cast<float>(rows.size());
  float fold = most;
  // Each row that can show 40% of itself moves the fold to 60% of its height. Rows of 200 without
  // gaps and a limit of 760 give 120, 320, 520 and 720. The fifth row would need 880, so the loop
  // ends and 720 is returned.
  for (float top = 0; const float row : rows) {
    if (top + row * Telling > most) break;
    const bool isTall = row > most / 2;  // such as a grid, whose own rows are cut somewhere
    fold = isTall ? most : std::min(most, top + row * (1 - Telling));
    top += row + gap;
  }
  return fold;
}

void HeightOfContent::Describe(platform::Description<HeightOfContent>& type) {
  type.Members<&HeightOfContent::_content, &HeightOfContent::_most, &HeightOfContent::_button>()
      .Tagged(platform::Shorthand{"_most"})
      .Tagged(platform::Optional{"_button"});
}

}  // namespace client
