/*
 * Turns a message into a notification that opens the offer later. The checks fall at two moments:
 * the model and the advert are tested while the notification is made, where null means there is
 * none, and the message itself is tested again when the popup is about to open.
 */
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "client/liveops/templates/offer_popups.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/liveops/contracts.h"
#include "client/ui/scenes/live_ops_templates.h"

namespace client {

// Shows a pushed message as a popup. If the offer needs an advert and none is available, it isn't shown.
template <KinoaPopup Kind, class TModel>
class KinoaOfferPopupSource final : public IKinoaPopupSource {
 public:
  struct Needs {
    const IKinoaMessagesController& Messages;
    IAPManager& Store;
    const ShopContext& Shop;
    const AdsManager& Ads;
  };
  explicit KinoaOfferPopupSource(const Needs& needs) : _needs(needs) {}

  KinoaPopup Popup() const override { return Kind; }

  platform::Task<platform::Ref<IImmediateNotification>> CreateNotification(
      platform::Ref<KinoaMessageWrapper> message) override {
    const auto model = co_await TModel::Create(_needs.Store, _needs.Shop, message, GetVisibleEndTime(message->Message));
    if (!model) co_return nullptr;
    const bool needsAdvert = model->ButtonClickConfiguration == platform::MessageButton::Click::ShowAd;
    if (needsAdvert && !_needs.Ads.CanShowDynamicAd(model->ButtonText)) co_return nullptr;
    // Shares the model but only refers to the controller, which must outlive the notification. The
    // message may be withdrawn while the notification waits; the result is then false and no scene
    // opens.
    const auto show = [model, &messages = _needs.Messages](ScenesController& scenes) {
      return messages.IsStillThere(model->KinoaMessageWrapper->Uuid()) ? ShowKinoaTemplate(scenes, model)
                                                                       : platform::Task<bool>::FromResult(false);
    };
    co_return platform::Make<KinoaOfferClientNotification>(show);
  }

 private:
  const Needs _needs;
};

}  // namespace client
