// What the game does in place of features that aren't built yet: they are locked or hidden, or decline at once. Each
// goes with the arrival of its feature, and this file with the last.
#include "client/contracts/notices.h"
#include "client/contracts/online_popups.h"
#include "client/startup/composition.h"
#include "platform/container/scope.h"

namespace client {

namespace {

class KeepsTheLocalSave final : public ICloudSavePopup {
  void ShowCloudSavePopup(platform::Ref<const engine::RemoteSaveSyncRequiredNotification>) override {}
};

class NoInternetToast final : public INoInternetPopup {
 public:
  explicit NoInternetToast(IToastProvider& toasts) : _toasts(toasts) {}
  void ShowNoInternetPopup() override { _toasts.RequestToShowNoInternetConnection(); }

 private:
  IToastProvider& _toasts;
};

}  // namespace

void InstallGlobalProvisions(platform::Scope& global) {
  global.Register<ICloudSavePopup, KeepsTheLocalSave>();
  global.Register<INoInternetPopup, NoInternetToast>();
}

void InstallRunProvisions(platform::Scope&) {}

}  // namespace client
