/*
 * Wires the reporting classes into the dependency container. ReportingModule consists of three
 * callbacks: one registers the notation nodes, one fills the global scope with crash reporting,
 * recording and analytics, and one adds the event provider of a run to the run's scope. The
 * classes get their Needs from these scopes, so a new dependency must be registered in a scope
 * that its user can reach.
 */
#include "client/utils/module.h"

#include "client/analytics/analytics_data.h"
#include "client/analytics/inferred_events.h"
#include "client/analytics/providers/providers.h"
#include "client/contracts/notices.h"
#include "client/contracts/service_settings.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/player_identity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/reporting/context_providers.h"
#include "client/reporting/crashes/crash_report_controller.h"
#include "client/reporting/crashes/log_filter_controller.h"
#include "client/reporting/crashes/report_data.h"
#include "client/reporting/crashes/user_report_controller.h"
#include "client/reporting/recording/inbox_trigger.h"
#include "client/reporting/recording/record_controller.h"
#include "client/reporting/recording/recording_provider.h"
#include "client/reporting/session_manager.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/liveops/contracts.h"
#include "client/state/store/iap_manager.h"
#include "platform/container/scope.h"
#include "platform/reactive/signal_bus.h"
#include "platform/services/attribution.h"
#include "platform/services/game_analytics.h"
#include "platform/services/general_analytics.h"
#include "platform/services/link_opener.h"
#include "platform/services/session_recording.h"
#include "platform/web/web_client.h"

namespace client {

// A const at namespace level is private to its source file by default; extern lets other files
// link to it. The designated initializers must keep the order in which Module declares its fields.
extern const Module ReportingModule = {
    .RegisterTypes{[] { RegisterNotationNodes(); }},
    .InstallGlobal{[](platform::Scope& global) {
      // crashes/
      global.Register<ErrorReportingFilter>();
      // RegisterAs names the class first and then the interface, whereas Append below names the
      // interface first.
      global.RegisterAs<LogFilterController, ILogFilterController<RemoteFilters>>();
      global.Register<CrashReportDataSendController>();
      global.RegisterAs<CrashReportController, ICrashReportController>();
      global.Register<UserReportController>();

      // recording/
      global.Register<SmartLookController>();
      global.Register<SmartLookKinoaHandler>();

      // Append collects several implementations under one interface, so these four providers stand
      // side by side and don't replace each other.
      global.Append<AnalyticsProvider, DevToDevAnalyticsProvider>();
      global.Append<AnalyticsProvider, FirebaseAnalyticsProvider>();
      global.Append<AnalyticsProvider, AppsflyerAnalyticsProvider>();
      global.Append<AnalyticsProvider, SmartLookAnalyticsProvider>();

      // InstallRun registers this interface too, with GameAnalyticsEventProvider. The two entries
      // must stay in their separate scopes.
      global.RegisterAs<PreloaderAnalyticsEventProvider, engine::IAnalyticsEventProvider>();
      global.RegisterAs<AnalyticsSessionManagerV2, IAnalyticsSessionManagerV2>();
      global.Register<AnalyticsManager>();
      // The manager has a second entry here as a handler of engine notifications, besides the one
      // under its own type.
      global.Append<IGlobalEngineNotificationHandler, AnalyticsManager>();
    }},
    .InstallRun{
        [](platform::Scope& run) { run.Register<engine::IAnalyticsEventProvider, GameAnalyticsEventProvider>(); }},
};

}  // namespace client
