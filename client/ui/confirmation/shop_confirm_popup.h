// Shows what is about to be bought, and sees to it that the player has the gems. It buys nothing itself. A shop holds
// its own: `use: shop/confirmation`.
#pragma once

#include <functional>

#include "client/integration/mirrors/entity_instances.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class AnalyticsOffersExposurePrepare;
class BoosterUiController;
class EntityUIOptionController;
class EquipmentItemController;
class IAPManager;
class IToastProvider;
class PlayerDataController;
class TutorialGlobalEvents;
class VarnholdResourceProvider;
class VxTextTemplate;

// Copies of a relic, which the player sees fly into its bar.
struct RelicPurchase {
  OptionalEntityInstance Relic;  // as the player has it now, if they do
  std::int64_t Copies = 0;
  // Called once they can pay, while the popup stays.
  std::function<platform::Task<bool>()> Buy;
};

// Its texts are translated and parsed already.
struct ShopConfirmPopupModel {
  std::string Title = {};
  // One of these three is shown.
  std::string Sprite = {};
  std::optional<OptionalEntityInstance> Entity = {};
  std::optional<client::RelicPurchase> RelicPurchase = {};
  std::optional<engine::RarityType> Rarity = {};
  std::string InfoBoxText = {};
  std::string TextOnButton = {};
  std::optional<std::string> OriginalPrice = {};  // where that isn't what the button says
  std::int32_t GemCost = 0;
  platform::Ref<client::AnalyticsOffersExposurePrepare> AnalyticsOffersExposurePrepare = {};
};

class ShopConfirmPopUpController final : public platform::Component {
 public:
  void Inject(PlayerDataController& playerData, IAPManager& store, IToastProvider& toastProvider,
              TutorialGlobalEvents& tutorialEvents, const VarnholdResourceProvider& resourceProvider);

  // True when the player has confirmed and can pay, and has got the relic if it was one. Ends when the popup is gone.
  // One at a time.
  platform::Task<bool> ShowConfirmPopUp(ShopConfirmPopupModel data);

  static void Describe(platform::Description<ShopConfirmPopUpController>& type);

 private:
  void Fill(const ShopConfirmPopupModel& data) const;
  void ShowRelic(const RelicPurchase& purchase) const;
  platform::Task<bool> AwaitConfirmation();
  platform::Task<bool> BuyAndFillTheBar(RelicPurchase purchase);

  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<IAPManager> _store;
  platform::Ptr<IToastProvider> _toastProvider;
  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;

  platform::Weak<platform::Label> _titleText;
  platform::Weak<platform::Image> _image;
  platform::Weak<EntityUIOptionController> _entityTile;
  platform::Weak<EquipmentItemController> _relicTile;
  platform::Weak<platform::Animator> _purchaseAnimator;  // celebrates a relic by the trigger "Bought"
  float _delayBetweenEquipmentFillAndFlyA2B = 0.5f;
  platform::Weak<BoosterUiController> _boosterUiController;
  platform::Weak<platform::Image> _rarityTag;
  platform::Weak<platform::Label> _rarityText;
  platform::Weak<platform::Label> _infoBoxText;
  platform::Weak<platform::Node> _originalPriceArea;
  platform::Weak<platform::Label> _originalPriceText;
  platform::Weak<VxTextTemplate> _lackOfGems;  // takes how many there are
  platform::Weak<platform::Button> _confirmButton;
  platform::Weak<platform::Label> _onButtonText;
  std::vector<platform::Weak<platform::Button>> _closeButtons;
};

}  // namespace client
