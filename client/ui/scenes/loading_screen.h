// Covers the game while it waits for something. It is visible while at least one hold exists, so code doesn't show it
// directly.
//
//   const Receipt receipt = co_await WithLoadingScreen(store.Buy(product), "Shop", loadingScreen);
#pragma once

#include "client/contracts/notices.h"
#include "client/ui/controllers/controller.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/scene/auto_initializable.h"

namespace client {

class LoadingScreenContext final : public ILoadingScreen {
 public:
  platform::Hold ShowLoadingScreen(SharedResourceAccess::Key holder) override {
    return _loadingScreenSharedResource.Acquire(std::move(holder));
  }
  platform::ReadOnlyReactiveProperty<bool> OnSharedResourceAccessStatusChange() const {
    return _loadingScreenSharedResource.OnSharedResourceAccessStatusChange();
  }

 private:
  SharedResourceAccess _loadingScreenSharedResource;
};

class LoadingScreenView final : public View<> {};

class LoadingScreenController final : public MonoController<LoadingScreenView>, public IAutoInitializable {
 public:
  struct Needs {
    LoadingScreenContext& Loading;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override {
    _following = _needs->Loading.OnSharedResourceAccessStatusChange().Subscribe(
        [this](bool isHeld) { SetActiveDeactive(isHeld).Forget(); });
  }
  void Dispose() override { _following.Dispose(); }

 private:
  platform::Late<Needs> _needs;
  platform::Subscription _following;
};

}  // namespace client
