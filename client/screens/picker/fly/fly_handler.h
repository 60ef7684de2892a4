// Lets the picture of a picked item fly from its card to where the item has landed: a cell, a relic's slot, or else the
// inventory's button. The item itself is hidden until the picture arrives. A part of the run's scene.
#pragma once

#include <string>

#include "platform/motion/ease.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
}

namespace client {

class BaseEntityInstance;
class BaseItem;
class IRelicPanelController;
class SlotItemsController;
class SpinContext;

class PickerFlyHandler final : public platform::Component {
 public:
  void Inject(const SpinContext& spinContext, SlotItemsController& slotItems,
              platform::Ptr<IRelicPanelController> relicPanel);

  // The last item that the run gains meanwhile counts as the picked one.
  platform::Subscription ListenForEvents();
  void SetLastPickedItemScreenPosition(platform::Vector2 position) { _lastPickedItemScreen = position; }
  platform::Task<> ShowFlyIfNeeded();

  // Where one pick follows another, the board has nothing to tell between them: their ground stays, and what was picked
  // goes into the bag on it.
  platform::Hold CoverBoard() const;
  platform::Task<> FlyToBag();

  // Clovers leap from where an offer was skipped.
  void ShowLuckGained(platform::Vector2 position) { Play(*_luckGained, position); }

  // For an offer that comes between the pick and its flight.
  void HideAndDelayItemPicked() { _delayedItem = HidePickedItem(); }
  platform::Task<> FlyDelayedItem();
  // Without a flight.
  void ShowDelayedItem() { _delayedItem.Dispose(); }

  static void Describe(platform::Description<PickerFlyHandler>& type);

 private:
  platform::Ptr<BaseItem> FindPickedItem() const;
  platform::Hold HidePickedItem() const;
  platform::Rect DestinationOf(const BaseItem& item) const;
  platform::Task<> Fly(std::string picture, platform::Rect destination, float seconds);
  static void Play(platform::Node& burst, platform::Vector2 position);

  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<SlotItemsController> _slotItemsController;
  platform::Ptr<IRelicPanelController> _relicPanelController;

  platform::Weak<platform::Node> _inventoryButtonTransform;
  platform::Weak<platform::Node> _pickedItemHolder;
  platform::Weak<platform::Image> _image;
  platform::Weak<platform::Node> _landing;  // sparks where it arrives
  platform::Weak<platform::Node> _landingOfLegend;
  platform::Weak<platform::Node> _luckGained;
  platform::Weak<platform::Node> _cover;
  platform::Weak<platform::Node> _bagOnCover;
  float _flyDuration = 0.45f;
  float _flyDurationForRelic = 0.8f;
  platform::TweenEase _flyingCurve = platform::Ease::InOutSine;

  platform::Vector2 _lastPickedItemScreen;
  platform::Ref<const BaseEntityInstance> _pickedItem;
  platform::Hold _delayedItem;
};

}  // namespace client
