/*
 * Animates the picture of a picked item from its card to the item's place, while the item itself
 * is hidden. ListenForEvents has to be active when the run adds the item, because the flights look
 * up the _pickedItem that it records; the start position must be set before a flight too.
 * ShowFlyIfNeeded and FlyToBag differ in destination and duration and share Fly. A delayed pick
 * stays hidden by the Hold in _delayedItem until that is released.
 */
#include "client/screens/picker/fly/fly_handler.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/items/slot_item.h"
#include "client/run/items/special_item.h"
#include "client/utils/time/game_time.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

namespace {

constexpr Vector2 SizeOnCard{150, 150};
constexpr Vector2 SizeInBag{70, 70};
// In the middle of its flight, the picture is so much higher and larger than on a straight line.
constexpr float FlightArc = 140;
constexpr float FlightSwell = 90;

}  // namespace

void PickerFlyHandler::Describe(Description<PickerFlyHandler>& type) {
  type.Members<&PickerFlyHandler::_inventoryButtonTransform, &PickerFlyHandler::_pickedItemHolder,
               &PickerFlyHandler::_image, &PickerFlyHandler::_landing, &PickerFlyHandler::_landingOfLegend,
               &PickerFlyHandler::_luckGained, &PickerFlyHandler::_cover, &PickerFlyHandler::_bagOnCover,
               &PickerFlyHandler::_flyDuration, &PickerFlyHandler::_flyDurationForRelic,
               &PickerFlyHandler::_flyingCurve>();
}

Subscription PickerFlyHandler::ListenForEvents() {
  // Forgets the previous pick, so that nothing flies if no item is added this time.
  _pickedItem = nullptr;
  const auto remember = [this](const auto& added) { _pickedItem = added.Value; };
  DisposalList additions;
  _needs->Spin.Symbols().ObserveAdd().Subscribe(remember).AddTo(additions);
  _needs->Spin.Equipments().ObserveAdd().Subscribe(remember).AddTo(additions);
  return std::move(additions).AsSubscription();
}

Task<> PickerFlyHandler::FlyDelayedItem() {
  if (!_delayedItem) return Task<>::CompletedTask();
  // The item has to be visible again first: HidePickedItem leaves an inactive item alone, and its
  // hold wouldn't bring the item back on landing.
  ShowDelayedItem();
  return ShowFlyIfNeeded();
}

Task<> PickerFlyHandler::ShowFlyIfNeeded() {
  const Ptr<BaseItem> item = FindPickedItem();
  if (!item) co_return;
  // The destination is read from world rectangles, so the layout must be settled before.
  SettleLayout();
  const bool isRelic = Is<const SpecialItem>(item);
  // The tween runs on the real clock, so game speed is applied by hand: 0.45 seconds become 0.225
  // at double speed. A scale below 1 counts as 1.
  co_await Fly(item->Icon().PictureName(), DestinationOf(*item),
               isRelic ? _flyDurationForRelic : _flyDuration / std::max(1.0f, GameTime::TimeScale()));
}

Hold PickerFlyHandler::CoverBoard() const {
  _cover->SetActive(true);
  // Holds the weak node instead of this, since the hold may outlive the scene.
  return Hold([cover = _cover] {
    if (cover) cover->SetActive(false);
  });
}

Task<> PickerFlyHandler::FlyToBag() {
  const Ptr<BaseItem> item = FindPickedItem();
  if (item)
    co_await Fly(item->Icon().PictureName(), Rect::Around(_bagOnCover->WorldRect().Center(), SizeInBag), _flyDuration);
}

Task<> PickerFlyHandler::Fly(std::string picture, Rect destination, float seconds) {
  _image->SetPicture(std::move(picture));
  // Lives as long as the coroutine, so the item reappears after the landing burst has started.
  const Hold hidden = HidePickedItem();
  const auto place = [this, destination, start = _lastPickedItemScreen](float progress) {
    // Is 0 at both ends and 1 halfway. On the way to a bag, the size is then 110 + 90 = 200.
    const float bulge = std::sin(progress * std::numbers::pi_v<float>);
    _pickedItemHolder->SetSize(Lerp(SizeOnCard, destination.Size(), progress) +
                               Vector2{FlightSwell, FlightSwell} * bulge);
    _pickedItemHolder->SetPosition(Lerp(start, destination.Center(), progress) + Vector2{0, FlightArc * bulge});
  };
  // Without this, the picture would show up for a moment where the last flight ended.
  place(0);
  _pickedItemHolder->SetActive(true);
  co_await Tween(seconds, place).SetEase(_flyingCurve).SetClock(Clock::Real).SetTarget(*this);
  if (IsDestroyed()) co_return;

  _pickedItemHolder->SetActive(false);
  // ListenForEvents may have reset _pickedItem during the flight.
  const bool isLegend = _pickedItem && _pickedItem->BaseAsset.Rarity() == engine::RarityType::Legendary;
  Play(isLegend ? *_landingOfLegend : *_landing, destination.Center());
}

void PickerFlyHandler::Play(Node& burst, Vector2 position) {
  // Switching it off first restarts a burst that is still active from an earlier landing.
  burst.SetActive(false);
  burst.SetPosition(position);
  burst.SetActive(true);
}

Ptr<BaseItem> PickerFlyHandler::FindPickedItem() const {
  if (!_pickedItem) return nullptr;
  if (Is<const SymbolInstance>(_pickedItem)) return _needs->SlotItems.Get(_pickedItem->InstanceId);
  return _needs->RelicPanel ? _needs->RelicPanel->GetSpecialItemIfExist(_pickedItem->InstanceId) : nullptr;
}

Hold PickerFlyHandler::HidePickedItem() const {
  const Weak<BaseItem> item = FindPickedItem();
  // An item that is already inactive was hidden by someone else, so this hold must not show it.
  if (!item || !item->GetNode().IsActiveSelf()) return Hold([] {});
  item->GetNode().SetActive(false);
  return Hold([item, use = item->Use()] {
    // If the item has been put to another use meanwhile, its visibility is no longer this hold's
    // concern.
    if (item && item->Use() == use) item->GetNode().SetActive(true);
  });
}

// Relics and symbols in a reel receive the picture at their own icon; a symbol outside the reels
// has the satchel's button as its place.
Rect PickerFlyHandler::DestinationOf(const BaseItem& item) const {
  const auto symbol = As<const SlotItem>(item);
  if (!symbol || symbol->IsInReel()) return item.Icon().GetNode().WorldRect();
  return Rect::Around(_inventoryButtonTransform->WorldRect().Center(), SizeInBag);
}

}  // namespace client
