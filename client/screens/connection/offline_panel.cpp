#include "client/screens/connection/offline_panel.h"

#include "client/infra/connectivity/has_internet_cached.h"
#include "client/ui/fader/ui_fader.h"
#include "platform/scene/component_type.h"

namespace client {

void NoInternetPopup::Describe(platform::Description<NoInternetPopup>& type) {
  type.Base<SingletonBase>().Members<&NoInternetPopup::_fader>();
}

platform::Task<> NoInternetPopup::FollowConnection() {
  // Waits for a check, because before the first one every device counts as offline.
  co_await _needs->Internet.CheckInternetConnectionNoCache();
  if (IsDestroyed()) co_return;
  _needs->Internet.HasInternetConnection()
      .Subscribe([this](bool hasInternet) {
        if (!hasInternet) _fader->DisplayAsync(/*isForced=*/true).Forget();
      })
      .AddTo(UntilDestroyed());
}

}  // namespace client
