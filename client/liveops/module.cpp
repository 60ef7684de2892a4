/*
 * Registers live operations in two scopes. The global one holds the session, the inbox, the
 * analytics and the sources of popups, while the run scope holds what is created anew for each
 * run. The inbox therefore outlasts a run, and the handlers of a run work on messages that may
 * have arrived before it.
 */
#include "client/utils/module.h"

#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/service_settings.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/player_identity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/liveops/analytics_provider.h"
#include "client/liveops/bridge.h"
#include "client/liveops/controller.h"
#include "client/liveops/messages_controller.h"
#include "client/liveops/settings_handlers.h"
#include "client/liveops/templates/delayed_offers.h"
#include "client/liveops/templates/offer_popups.h"
#include "client/liveops/templates/popup_source.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "client/state/store/purchase_handler.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"
#include "platform/services/link_opener.h"
#include "platform/web/web_client.h"

namespace client {

// Live operations: the session with their service, the inbox, messages that change settings, and the popups of offers.
extern const Module LiveopsModule = {
    .RegisterTypes{[] { platform::RegisterComponents<KinoaOfferButton, KinoaOfferPopup, KinoaLocalizationPopup>(); }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<KinoaBridge>();
      global.Register<KinoaVarnholdPlayerStateContext>();
      // The settings handlers ask for the interface, while KinoaController asks for the class
      // itself, whose methods for pushes, recalls and clearing it calls. Both have to reach the
      // same inbox.
      global.RegisterAs<KinoaMessagesController, IKinoaMessagesController>();
      global.RegisterAs<KinoaController, IKinoaController>();
      global.Append<AnalyticsProvider, KinoaAnalyticsProvider>();
      global.Register<KinoaInterstitialAdsSetHandler>();

      // templates/
      using enum KinoaPopup;
      using OfferModel = CustomOneButtonOneImageTemplateModel;
      // The messages controller searches these sources for the popup kind of a message's template.
      // A template whose kind has no source here is reported and opens nothing, so a new kind
      // needs its own line.
      global.Append<IKinoaPopupSource, KinoaOfferPopupSource<OneButtonOneImage, OfferModel>>();
      global.Append<IKinoaPopupSource, KinoaOfferPopupSource<Localization, KinoaLocalizationTemplateModel>>();
    }},
    .InstallRun{[](platform::Scope& run) {
      // Belongs to the run, so its Initialize also searches the inbox once instead of only waiting
      // for additions.
      run.Register<LootGoblinRemoteConfigHandler>();
      run.Append<IGameStateHandler, KinoaEngineDelayedManager>();
    }},
};

}  // namespace client
