// Shows what the player is about to buy, and makes sure that there are enough gems. It buys nothing itself. Each shop
// contains its own: `use: shop/confirmation`.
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

// Copies of a relic. The popup shows how they fly into the relic's bar.
struct RelicPurchase {
  OptionalEntityInstance Relic;  // as the player owns it now; otherwise only the asset
  std::int64_t Copies = 0;
  // Called when the player can pay. The popup stays open meanwhile.
  std::function<platform::Task<bool>()> Buy;
};

// The texts are translated, and their markup has been parsed.
struct ShopConfirmPopupModel {
  std::string Title = {};
  // Only one of these three is shown.
  std::string Sprite = {};
  std::optional<OptionalEntityInstance> Entity = {};
  std::optional<client::RelicPurchase> RelicPurchase = {};
  std::optional<engine::RarityType> Rarity = {};
  std::string InfoBoxText = {};
  std::string TextOnButton = {};
  std::optional<std::string> OriginalPrice = {};  // set if it differs from the button's price
  std::int32_t GemCost = 0;
  platform::Ref<client::AnalyticsOffersExposurePrepare> AnalyticsOffersExposurePrepare = {};
};

class ShopConfirmPopUpController final : public platform::Component {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    IAPManager& Store;
    IToastProvider& Toasts;
    TutorialGlobalEvents& TutorialEvents;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Returns true if the player has confirmed and can pay. For a relic, the player must also have got it. Ends when the
  // popup has closed. Only one may be open.
  platform::Task<bool> ShowConfirmPopUp(ShopConfirmPopupModel data);

  static void Describe(platform::Description<ShopConfirmPopUpController>& type);

 private:
  void Fill(const ShopConfirmPopupModel& data) const;
  void ShowRelic(const RelicPurchase& purchase) const;
  platform::Task<bool> AwaitConfirmation();
  platform::Task<bool> BuyAndFillTheBar(RelicPurchase purchase);

  platform::Late<Needs> _needs;

  platform::Weak<platform::Label> _titleText;
  platform::Weak<platform::Image> _image;
  platform::Weak<EntityUIOptionController> _entityTile;
  platform::Weak<EquipmentItemController> _relicTile;
  platform::Weak<platform::Animator> _purchaseAnimator;  // for a relic, plays the trigger "Bought"
  float _delayBetweenEquipmentFillAndFlyA2B = 0.5f;
  platform::Weak<BoosterUiController> _boosterUiController;
  platform::Weak<platform::Image> _rarityTag;
  platform::Weak<platform::Label> _rarityText;
  platform::Weak<platform::Label> _infoBoxText;
  platform::Weak<platform::Node> _originalPriceArea;
  platform::Weak<platform::Label> _originalPriceText;
  platform::Weak<platform::Button> _confirmButton;
  platform::Weak<platform::Label> _onButtonText;
  std::vector<platform::Weak<platform::Button>> _closeButtons;
};

}  // namespace client
