#include "client/ui/windows/way_out.h"

#include <ranges>

#include "client/utils/scene/mono_helper.h"
#include "platform/core/per_application.h"
#include "platform/ui/draw_order.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

namespace {

void TakeTheFrontmostWayOut() {
  std::vector<ShownGraphic> shown;
  ListGraphics(shown);
  for (const bool isLast : {false, true}) {
    for (const ShownGraphic& graphic : std::views::reverse(shown)) {
      const Ptr<WayOut> way = graphic.Graphic->GetNode().GetInParent<WayOut>();
      if (way && way->IsLast() == isLast && way->TryTake()) return;
    }
  }
}

// Finds a point where the button isn't covered: its centre or a corner. A small thing over the centre must not make it
// impossible to leave. Large things in front may take taps themselves.
std::optional<Vector2> FindFreePlace(const Node& button) {
  const Rect rect = button.WorldRect();
  for (const Vector2 place : {Vector2{0.5f, 0.5f}, {0.15f, 0.15f}, {0.85f, 0.15f}, {0.15f, 0.85f}, {0.85f, 0.85f}}) {
    const Ptr<Node> front = Pointer::TargetAt(rect.At(place));
    if (front && front->IsWithin(button)) return rect.At(place);
  }
  return {};
}

}  // namespace

void WayOut::Describe(Description<WayOut>& type) { type.Members<&WayOut::_isLast>(); }

bool WayOut::TryTake() {
  const std::optional<Vector2> place = FindFreePlace(GetNode());
  if (!place || !Pointer::IsInteractable(GetNode())) return false;
  IPointerHandler& button = *GetNode().Get<Button>();
  PerApplication<Pointer>().NoteAnswer();
  button.OnPointerClick({*place, *place});
  return true;
}

void BesidePopup::OnPointerClick(const PointerEvent&) {
  const Ptr<Node> popup = GetNode().Parent();
  if (const Ptr<WayOut> way = popup ? popup->GetInChildren<WayOut>() : nullptr) way->TryTake();
}

void WayBack::Initialize() {
  _pressed = VxMonoHelper::HelperSceneObject().AndroidBackButtonClicked.Add(&TakeTheFrontmostWayOut);
}

}  // namespace client
