// Lets the picture of a picked item fly from its card to the item's place: a cell, a relic slot, or the satchel's
// button. The item is hidden until the picture arrives. Part of the run's scene.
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
  struct Needs {
    const SpinContext& Spin;
    SlotItemsController& SlotItems;
    platform::Ptr<IRelicPanelController> RelicPanel;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // The last item that the run gets until the subscription ends counts as the picked one.
  platform::Subscription ListenForEvents();
  void SetLastPickedItemScreenPosition(platform::Vector2 position) { _lastPickedItemScreen = position; }
  platform::Task<> ShowFlyIfNeeded();

  // For several picks in a row: the background of the pickers stays, because nothing happens on the board between them.
  // Picked items fly into a bag on that background.
  platform::Hold CoverBoard() const;
  platform::Task<> FlyToBag();

  // Plays an animation of clovers at the place where an offer was skipped.
  void ShowLuckGained(platform::Vector2 position) { Play(*_luckGained, position); }

  // For picks that are followed by another offer before the picture flies.
  void HideAndDelayItemPicked() { _delayedItem = HidePickedItem(); }
  platform::Task<> FlyDelayedItem();
  // Shows the item without a flight.
  void ShowDelayedItem() { _delayedItem.Dispose(); }

  static void Describe(platform::Description<PickerFlyHandler>& type);

 private:
  platform::Ptr<BaseItem> FindPickedItem() const;
  platform::Hold HidePickedItem() const;
  platform::Rect DestinationOf(const BaseItem& item) const;
  platform::Task<> Fly(std::string picture, platform::Rect destination, float seconds);
  static void Play(platform::Node& burst, platform::Vector2 position);

  platform::Late<Needs> _needs;

  platform::Weak<platform::Node> _inventoryButtonTransform;
  platform::Weak<platform::Node> _pickedItemHolder;
  platform::Weak<platform::Image> _image;
  platform::Weak<platform::Node> _landing;  // plays where the picture arrives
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
