#include "client/screens/connection/module.h"

#include "client/integration/mirrors/notifications.h"
#include "client/screens/connection/no_internet_popup.h"
#include "client/screens/connection/offline_panel.h"
#include "client/screens/connection/sync_icon.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterConnectionScreens() {
  platform::RegisterComponents<SyncIconController, NoInternetPopupSceneController, NoInternetPopup>();
}

void InstallConnectionScreens(platform::Scope& global) {
  global.Register<InternetSyncContext>();
  global.Register<INoInternetPopup, NoInternetPopupOpener>();
}

}  // namespace client
