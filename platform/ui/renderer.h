// Draws the tree of nodes. The game also works without it.
#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "platform/async/task.h"
#include "platform/drawing/frame_buffer.h"
#include "platform/ui/draw_order.h"

namespace platform {

class Renderer {
 public:
  // `density` is the number of pixels per unit of the plane. Returns the rectangles that differ from the previous
  // frame.
  std::span<const PixelRect> Draw(float density);
  // The frame that was drawn last.
  const Surface& Frame() const { return *_frame.value().Pixels(); }
  bool IsAlmostStill() const { return _frame.value().IsAlmostStill(); }

  // Draws a separate picture of the whole screen or of the canvases of one camera.
  static Ref<Surface> Capture(float density, std::string_view camera = {});
  // Returns the stamps of this graphic alone. If its surface has not been drawn yet, there are none. Capture draws it.
  static Sheet SheetOf(const ShownGraphic& shown, float density);

 private:
  std::span<const PixelRect> Draw(float density, std::string_view camera);
  void FillSheet();
  static void Add(const ShownGraphic& shown, Sheet& sheet);

  std::optional<FrameBuffer> _frame;
  Task<> _fetching = Task<>::CompletedTask();  // of memory for the pictures of the next page
  std::vector<ShownGraphic> _graphics;
  Sheet _sheet;
};

}  // namespace platform
