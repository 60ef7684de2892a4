// The places that sell special offers. The game's own offer is in a popup, which a floating button opens. Offers of
// live operations are in the shop. Only one purchase is possible at a time, and nothing closes during it.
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
  struct Needs {
    IAPManager& Store;
    const ClientTimeProvider& Clock;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // Ends when the player has bought the offer or closed it, or when its time is over.
  platform::Task<> Converse(SpecialOfferViewModel model);

  static void Describe(platform::Description<SpecialOfferPopupController>& type);

 private:
  enum Choice : std::size_t { Purchase, Close };

  platform::Weak<SpecialOfferGenericView> _offer;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Late<Needs> _needs;
};

class SpecialOfferLobbyFloatingItem final : public platform::Component {
 public:
  struct Needs {
    const SpecialOfferData& SpecialOffer;
    const SpecialOfferViewModelFactory& Models;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<SpecialOfferLobbyFloatingItem>& type);

 private:
  void Awake() override;
  void OnSpecialOfferChange();
  void OnClickedButton();

  platform::Weak<platform::Label> _timeLeftText;
  platform::Weak<platform::Image> _image;
  platform::Weak<platform::Node> _ribbonContainer;
  platform::Weak<platform::Label> _ribbonText;

  platform::Late<Needs> _needs;
  platform::Subscription _timerDisposable;
};

// Shows the inbox's offers by itself. Shows the game's own offer only if that is passed to it.
class SpecialOfferShopController final : public OfferTile {
 public:
  struct Needs {
    IKinoaController& Kinoa;
    IKinoaMessagesController& Messages;
    IAPManager& Store;
    SpecialOfferViewModelFactory& Models;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetData(const SpecialOfferViewModel& model);

  // Raised after the summary of the purchase has closed.
  platform::Event<> Purchased;

  static void Describe(platform::Description<SpecialOfferShopController>& type);

 private:
  using Message = platform::Ref<KinoaMessageWrapper>;

  void Start() override;
  Message FindMessage() const;
  platform::Task<> OnSpecialOfferChange();
  platform::Task<> OnPurchaseClicked();
  platform::Task<> Purchase(SpecialOfferViewModel model);
  platform::Task<bool> TryPurchaseRegularOffer(std::string storeId);
  platform::Task<bool> TryPurchaseKinoaOffer(SpecialOfferViewModel model);

  platform::Weak<SpecialOfferGenericView> _offer;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Late<Needs> _needs;
  Message _message;  // the message that is shown or being read
  std::vector<Message> _faultyMessages;
  std::optional<SpecialOfferViewModel> _model;
  bool _isBusy = false;
};

}  // namespace client
