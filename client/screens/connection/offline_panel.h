// A panel that appears when the device is offline, and stays until the player closes it. For scenes that can't be used
// without a connection: `use: connection/offline_panel`.
#pragma once

#include "client/utils/scene/singleton.h"

namespace client {

class HasInternetCached;
class UiFader;

class NoInternetPopup final : public VxSingleton<NoInternetPopup> {
 public:
  struct Needs {
    HasInternetCached& Internet;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<NoInternetPopup>& type);

 private:
  void InternalInit() override { FollowConnection().Forget(); }
  platform::Task<> FollowConnection();

  platform::Weak<UiFader> _fader;
  platform::Late<Needs> _needs;
};

}  // namespace client
