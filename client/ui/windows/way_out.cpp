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

}  // namespace

void WayOut::Describe(Description<WayOut>& type) { type.Members<&WayOut::_isLast>(); }

bool WayOut::TryTake() {
  const Vector2 centre = GetNode().WorldRect().Center();
  // What a large one holds may take taps of its own.
  const Ptr<Node> front = Pointer::TargetAt(centre);
  if (!front || !front->IsWithin(GetNode()) || !Pointer::IsInteractable(GetNode())) return false;
  IPointerHandler& button = *GetNode().Get<Button>();
  PerApplication<Pointer>().NoteAnswer();
  button.OnPointerClick({centre, centre});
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
