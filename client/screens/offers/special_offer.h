// Where special offers are sold: the game's own in a popup that a floating button opens, those of live operations in
// the shop. One purchase at a time, and nothing closes under it.
#pragma once

#include <optional>
#include <string>

#include "client/screens/offers/offer_tile.h"
#include "client/screens/offers/special_offer_view.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/reactive/event.h"

namespace client {

class ClientTimeProvider;
class IKinoaController;
class IKinoaMessagesController;
class RewardsSummaryWindow;

class SpecialOfferPopupController final : public ChoicePopup {
 public:
  void Inject(IAPManager& store, const ClientTimeProvider& timeProvider);
  // Until the player has bought or closed it, or its time is up.
  platform::Task<> Converse(SpecialOfferViewModel model);

  static void Describe(platform::Description<SpecialOfferPopupController>& type);

 private:
  enum Choice : std::size_t { Purchase, Close };

  platform::Weak<SpecialOfferGenericView> _offer;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Ptr<IAPManager> _store;
  platform::Ptr<const ClientTimeProvider> _timeProvider;
};

class SpecialOfferLobbyFloatingItem final : public platform::Component {
 public:
  void Inject(const SpecialOfferData& specialOfferData, const SpecialOfferViewModelFactory& models,
              ScenesController& scenes);

  static void Describe(platform::Description<SpecialOfferLobbyFloatingItem>& type);

 private:
  void Awake() override;
  void OnSpecialOfferChange();
  void OnClickedButton();

  platform::Weak<platform::Label> _timeLeftText;
  platform::Weak<platform::Image> _image;
  platform::Weak<platform::Node> _ribbonContainer;
  platform::Weak<platform::Label> _ribbonText;

  platform::Ptr<const SpecialOfferData> _specialOfferData;
  platform::Ptr<const SpecialOfferViewModelFactory> _models;
  platform::Ptr<ScenesController> _scenes;
  platform::Subscription _timerDisposable;
};

// It follows the inbox by itself, and sells the game's own offer only when it is given that.
class SpecialOfferShopController final : public OfferTile {
 public:
  void Inject(IKinoaController& kinoa, IKinoaMessagesController& messages, IAPManager& store,
              SpecialOfferViewModelFactory& models);
  void SetData(const SpecialOfferViewModel& model);

  // After the summary of what has been bought.
  platform::Event<> Purchased;

  static void Describe(platform::Description<SpecialOfferShopController>& type);

 private:
  void Start() override;
  platform::Task<> OnSpecialOfferChange();
  platform::Task<> OnPurchaseClicked();
  platform::Task<> Purchase(SpecialOfferViewModel model);
  platform::Task<bool> TryPurchaseRegularOffer(std::string storeId);
  platform::Task<bool> TryPurchaseKinoaOffer(SpecialOfferViewModel model);

  platform::Weak<SpecialOfferGenericView> _offer;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Ptr<IKinoaController> _kinoa;
  platform::Ptr<IKinoaMessagesController> _messages;
  platform::Ptr<IAPManager> _store;
  platform::Ptr<SpecialOfferViewModelFactory> _models;
  platform::Ref<KinoaMessageWrapper> _message;  // the one that is shown, or being read
  std::optional<SpecialOfferViewModel> _model;
  bool _isBusy = false;
};

}  // namespace client
