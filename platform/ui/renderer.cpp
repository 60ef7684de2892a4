#include "platform/ui/renderer.h"

#include "platform/core/log.h"
#include "platform/ui/layout.h"
#include "platform/ui/theme.h"

namespace platform {

std::span<const PixelRect> Renderer::Draw(float density) { return Draw(density, {}); }

Ref<Surface> Renderer::Capture(float density, std::string_view camera) {
  Renderer renderer;
  renderer.Draw(density, camera);
  return renderer._frame->Pixels();
}

std::span<const PixelRect> Renderer::Draw(float density, std::string_view camera) {
  // What changed after this frame's layout must not be seen out of place.
  SettleLayout();
  const Vector2 plane = Node::World().Size();
  if (!_frame || _frame->PlaneSize() != plane || _frame->Density() != density) _frame.emplace(plane, density);

  ListGraphics(_graphics, camera);
  _sheet._density = density;
  // Until this frame has asked for them again.
  const std::vector<Ref<const Surface>> formerlyTinted = std::exchange(_sheet._tinted, {});
  Pictures& pictures = TheTheme().Pictures;
  pictures.TakeOrders();
  FillSheet();
  if (pictures.DrawOrders()) FillSheet();
  return _frame->Draw(_sheet.Stamps());
}

void Renderer::FillSheet() {
  // Shadows and outlines reach beyond their nodes.
  constexpr float Overhang = 150;
  _sheet._stamps.clear();
  for (const auto& [graphic, state, number] : _graphics) {
    const Node& node = graphic->GetNode();
    const float opacity = state.Opacity * graphic->Color().A * graphic->Shade().A;
    const Rect window = state.Clip.Intersection(Rect::Between({}, _frame->PlaneSize()));
    if (opacity <= 0 || (graphic->StaysInItsNode() && !node.WorldRect().Grown(Overhang).Overlaps(window))) continue;
    _sheet._transform = node.WorldTransform();
    _sheet._state = state;
    _sheet._state.Opacity = opacity;
    const Log::About self(*graphic);
    graphic->Draw(_sheet);
  }
}

}  // namespace platform
