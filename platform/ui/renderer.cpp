#include "platform/ui/renderer.h"

#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/drawing/pixel_memory.h"
#include "platform/ui/layout.h"
#include "platform/ui/theme.h"

namespace platform {

std::span<const PixelRect> Renderer::Draw(float density) {
  const std::span<const PixelRect> changes = Draw(density, {});
  const std::size_t size = Frame().Pixels().size_bytes();
  if (_fetching.IsCompleted() && IsShortOfPixelMemory(size))
    _fetching = Application::Loop().RunOnWorker([size] { FetchSparePixelMemory(size); });
  return changes;
}

Ref<Surface> Renderer::Capture(float density, std::string_view camera) {
  Renderer renderer;
  renderer.Draw(density, camera);
  return renderer._frame->Pixels();
}

std::span<const PixelRect> Renderer::Draw(float density, std::string_view camera) {
  // Runs the layout again, because code may have changed nodes since the layout of this frame.
  SettleLayout();
  const Vector2 plane = Node::World().Size();
  if (!_frame || _frame->PlaneSize() != plane || _frame->Density() != density) _frame.emplace(plane, density);

  ListGraphics(_graphics, camera);
  _sheet._density = density;
  // Keeps the old surfaces until this frame has requested them again.
  const std::vector<Ref<const Surface>> formerlyTinted = std::exchange(_sheet._tinted, {});
  Pictures& pictures = TheTheme().Pictures;
  pictures.TakeOrders();
  do FillSheet();
  while (pictures.DrawOrders());
  return _frame->Draw(_sheet.Stamps());
}

void Renderer::FillSheet() {
  // Includes an additional border, because shadows and outlines extend beyond their nodes.
  constexpr float Overhang = 150;
  _sheet._stamps.clear();
  for (const ShownGraphic& shown : _graphics) {
    const Graphic& graphic = *shown.Graphic;
    const Rect window = shown.State.Clip.Intersection(Rect::Between({}, _frame->PlaneSize()));
    if (graphic.StaysInItsNode() && !graphic.GetNode().WorldRect().Grown(Overhang).Overlaps(window)) continue;
    Add(shown, _sheet);
  }
}

void Renderer::Add(const ShownGraphic& shown, Sheet& sheet) {
  Graphic& graphic = *shown.Graphic;
  sheet._transform = graphic.GetNode().WorldTransform();
  sheet._state = shown.State;
  sheet._state.Opacity *= graphic.Color().A * graphic.Shade().A;
  if (sheet._state.Opacity <= 0) return;
  const Log::About self(graphic);
  graphic.Draw(sheet);
}

Sheet Renderer::SheetOf(const ShownGraphic& shown, float density) {
  Sheet sheet;
  sheet._density = density;
  Add(shown, sheet);
  return sheet;
}

}  // namespace platform
