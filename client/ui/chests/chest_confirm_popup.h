// Shows what a chest may contain before it is opened, and makes sure that the player has enough gems. It doesn't open
// the chest, and plays no advert. Each shop contains its own: `use: chests/confirmation`.
#pragma once

#include <vector>

#include "client/state/store/purchasable_chest.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class AdsManager;
class AnalyticsOffersExposurePrepare;
class FreeChestController;
class GachaLevelContext;
class GachaLevelInfoView;
class IAPManager;
class IToastProvider;
class PlayerDataController;
class ShopContext;
class TutorialGlobalEvents;
class VarnholdResourceProvider;
class VxTextTemplate;

class ChestConfirmPopup final : public platform::Component {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    IAPManager& Store;
    IToastProvider& Toasts;
    TutorialGlobalEvents& TutorialEvents;
    const ShopContext& Shop;
    GachaLevelContext& GachaLevel;
    const FreeChestController& FreeChest;
    const AdsManager& Ads;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Returns true if the player has confirmed, and owns the chest or has the gems for it. Ends when the popup has
  // closed. While it is open, it updates the number of chests and the time until the free one.
  platform::Task<bool> ShowConfirmPopUp(PurchasableChestModel chest,
                                        platform::Ref<AnalyticsOffersExposurePrepare> exposure = {});

  static void Describe(platform::Description<ChestConfirmPopup>& type);

 private:
  platform::Task<bool> AwaitConfirmation(PurchasableChestModel chest);
  void ShowStock(const PurchasableChestModel& chest) const;

  platform::Weak<platform::Label> _titleText;
  platform::Weak<platform::Image> _image;
  platform::Weak<platform::Label> _description;
  platform::Weak<GachaLevelInfoView> _contents;
  platform::Weak<VxTextTemplate> _gachaEXPText;
  platform::Weak<VxTextTemplate> _amountText;   // takes how many the player owns
  platform::Weak<VxTextTemplate> _advertsText;  // takes how many can be opened with adverts
  platform::Weak<platform::Button> _confirmButton;
  platform::Weak<platform::Label> _onButtonText;
  platform::Weak<platform::Node> _watchAdArea;
  std::vector<platform::Weak<platform::Button>> _closeButtons;

  platform::Late<Needs> _needs;
};

}  // namespace client
