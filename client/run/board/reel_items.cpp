/*
 * Cells and the rushing pictures share a base that knows the coordinate, the checker pattern and
 * the scaled container. A cell shows either an item or its empty display, and follows the item's
 * events to notice when it goes. On a despawn it keeps the picture for whoever asks next.
 */
#include "client/run/board/reel_items.h"

#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/run/items/slot_item.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void SlotReelItemBase::Init(engine::SimpleVector2Int coordinate) {
  _coordinate = coordinate;
  // Neighbours differ: (0, 0) has no checker, (1, 0) and (0, 1) have it, (1, 1) has none.
  _checker->SetActive((coordinate.x + coordinate.y) % 2 != 0);
}

void SlotReelItemBase::FitContainer() const {
  // Uses the tighter direction, so items keep their proportions. A cell of 90 by 120 with a
  // container of 100 by 100 gives a scale of 0.9.
  const Vector2 room = GetNode().Size(), authored = _container->Size();
  const float scale = std::max(0.0f, std::min(room.X / authored.X, room.Y / authored.Y));
  _container->SetLocalScale({scale, scale, 1});
}

void SlotReelItemBase::Describe(Description<SlotReelItemBase>& type) {
  type.Members<&SlotReelItemBase::_container, &SlotReelItemBase::_emptyDisplay, &SlotReelItemBase::_checker>();
}

void SlotReelItem::BindItem(Ptr<SlotItem> item) {
  // Ends the subscriptions to the former item first, or its later despawn would empty the cell
  // under the new one.
  _untilRebound.DisposeItemsAndClear();
  _item = item;
  _emptyDisplay->SetActive(!item);
  if (!item) return;
  item->SetCoordinate(Coordinate());
  SetParentAndResetLocal(item->GetNode(), Container());
  item->GetNode().SetActive(true);
  item->Destroyed.Add([this](BaseItem&) { BindItem(nullptr); }).AddTo(_untilRebound);
  item->Despawned
      .Add([this] {
        // Must be read before the next line, which clears _item. A destroyed item leaves no
        // picture, only a despawned one does.
        _lastPicture = {_item->Icon().PictureName(), _item->Icon().TintName()};
        BindItem(nullptr);
      })
      .AddTo(_untilRebound);
}

// Hands the picture out once. A second call gets an empty one.
ReelPicture SlotReelItem::TakeLastPicture() { return std::exchange(_lastPicture, {}); }

void SlotReelItem::OnPointerClick(const PointerEvent&) {
  if (_needs->BoardInformation) _needs->BoardInformation->ShowCellHistory(Coordinate()).Forget();
}

void SlotReelItem::Describe(Description<SlotReelItem>& type) { type.Base<SlotReelItemBase>(); }

void FakeSlotReelItem::Show(const ReelPicture& picture) {
  _emptyDisplay->SetActive(picture.Name.empty());
  _icon->GetNode().SetActive(!picture.Name.empty());
  _icon->SetPicture(picture.Name);
  _icon->SetTint(picture.Tint);
}

void FakeSlotReelItem::Describe(Description<FakeSlotReelItem>& type) {
  type.Base<SlotReelItemBase>().Members<&FakeSlotReelItem::_icon, &FakeSlotReelItem::_blurTint>();
}

}  // namespace client
