/*
 * Registers the account screens' components and services. The opener of the cloud save popup and
 * the login manager go into the global scope, while the rating handler goes into the scope of a
 * run.
 */
#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/external_ids.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/account/cloud_save_popup.h"
#include "client/screens/account/rate_us_popup.h"
#include "client/screens/account/sign_in.h"
#include "engine/foundations/analytics.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope is private to its source file unless it is declared extern.
extern const Module ScreensAccountModule = {
    .RegisterTypes{
        [] { platform::RegisterComponents<CloudSavePopup, RateUsPopup, ExternalIdLoginPopup, SignInButton>(); }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<ICloudSavePopup, CloudSavePopupOpener>();
      global.Register<ExternalIdLoginManager>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Register<RateUsHandler>(); }},
};

}  // namespace client
