#include "client/utils/module.h"

#include "client/integration/mirrors/notifications.h"
#include "client/screens/connection/no_internet_popup.h"
#include "client/screens/connection/offline_panel.h"
#include "client/screens/connection/sync_icon.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensConnectionModule = {
    .RegisterTypes{
        [] { platform::RegisterComponents<SyncIconController, NoInternetPopupSceneController, NoInternetPopup>(); }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<InternetSyncContext>();
      global.Register<INoInternetPopup, NoInternetPopupOpener>();
    }},
};

}  // namespace client
