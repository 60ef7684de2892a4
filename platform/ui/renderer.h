// Turns the tree into pixels, when somebody wants them: the game plays the same without.
#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "platform/drawing/frame_buffer.h"
#include "platform/ui/draw_order.h"

namespace platform {

class Renderer {
 public:
  // With `density` pixels to a unit of the plane. Returns the rectangles that differ from the frame before.
  std::span<const PixelRect> Draw(float density);
  // As last drawn.
  const Surface& Frame() const { return *_frame.value().Pixels(); }

  // A picture of its own, of the whole screen or of one camera's canvases.
  static Ref<Surface> Capture(float density, std::string_view camera = {});
  // What that graphic alone puts on the screen. Of a picture that has yet to be drawn, which a capture does, it is
  // nothing.
  static Sheet SheetOf(const ShownGraphic& shown, float density);

 private:
  std::span<const PixelRect> Draw(float density, std::string_view camera);
  void FillSheet();
  static void Add(const ShownGraphic& shown, Sheet& sheet);

  std::optional<FrameBuffer> _frame;
  std::vector<ShownGraphic> _graphics;
  Sheet _sheet;
};

}  // namespace platform
