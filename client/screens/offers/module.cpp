/*
 * Registers the offers' screens, from adverts and special offers to rolling offers and
 * progressions, and installs their services. Shared data, the view models' factory and the sources
 * of popups are global. The coordinator of special offers belongs to a narrower scope instead: a
 * run gets one through InstallRun, and a scene through the installer component below.
 */
#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/offers/commercial_break.h"
#include "client/screens/offers/progression_popup.h"
#include "client/screens/offers/remove_ads.h"
#include "client/screens/offers/rolling_offer.h"
#include "client/screens/offers/special_offer.h"
#include "client/screens/offers/special_offer_data.h"
#include "client/screens/offers/special_offer_view.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

namespace {

// For the lobby, which checks for offers like a run does.
class SpecialOfferCoordinatorInstaller final : public platform::Installer {
 public:
  // Registers the same type as InstallRun does, but in the scope that is handed to this component.
  void InstallBindings(platform::Scope& scope) override { scope.Register<SpecialOfferCoordinatorHandler>(); }
};

}  // namespace

extern const Module ScreensOffersModule = {
    .RegisterTypes{[] {
      platform::RegisterTypes<SpecialOfferClientConfiguration>();
      // The installer is in this list too, because it is placed in a scene like the other
      // components.
      platform::RegisterComponents<InterstitialAdsController, ProductOptionAnimatorState, ProductOptionController,
                                   RemoveAdsPremiumShopOfferController, ShowHideBasedOnRemoveAds, TwoLinesRewardView,
                                   SpecialOfferGenericView, SpecialOfferPopupController, SpecialOfferShopController,
                                   SpecialOfferLobbyFloatingItem, SpecialOfferCoordinatorInstaller>();
      platform::RegisterComponents<OfferAnimatorState, RollingOfferItemView, RollingOfferWindowController,
                                   ShopRollingOfferController, KinoaProgressionTemplateTaskView,
                                   KinoaProgressionTemplateView, KinoaProgressionTemplateController>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<SpecialOfferData>();
      global.Register<SpecialOfferViewModelFactory>();
      // Append, unlike Register, adds to a set of implementations of one interface. Both sources
      // of popups stand side by side under IKinoaPopupSource, and neither replaces the other.
      global.Append<IKinoaPopupSource, RollingOfferPopupSource>();
      global.Append<IKinoaPopupSource, ProgressionPopupSource>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Register<SpecialOfferCoordinatorHandler>(); }},
};

}  // namespace client
