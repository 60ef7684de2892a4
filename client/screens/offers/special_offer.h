// Where special offers are sold: the game's own in a popup that a floating button opens, those of live operations in
// the shop. One purchase at a time, and nothing closes under it.
#pragma once

#include <optional>

#include "client/screens/offers/offer_tile.h"
#include "client/screens/offers/special_offer_view.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/async/answer.h"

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

class SpecialOfferShopController final : public OfferTile {
 public:
  void Inject(IKinoaController& kinoa, IKinoaMessagesController& messages, SpecialOfferViewModelFactory& models);

  static void Describe(platform::Description<SpecialOfferShopController>& type);

 private:
  void Start() override;
  platform::Task<> OnSpecialOfferChange();
  platform::Task<> OnPurchaseClicked();
  platform::Task<> TryPurchaseKinoaOffer(SpecialOfferViewModel model);

  platform::Weak<SpecialOfferGenericView> _offer;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Ptr<IKinoaController> _kinoa;
  platform::Ptr<IKinoaMessagesController> _messages;
  platform::Ptr<SpecialOfferViewModelFactory> _models;
  platform::Ref<KinoaMessageWrapper> _message;  // the one that is shown, or being read
  std::optional<SpecialOfferViewModel> _model;
  bool _isBusy = false;
};

}  // namespace client
