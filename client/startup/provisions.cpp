// What the game does in place of features that aren't built yet: they are locked or hidden, or decline at once. Each
// goes with the arrival of its feature, and this file with the last.
#include "client/contracts/screens/commercial_break.h"
#include "client/startup/composition.h"
#include "client/state/liveops/contracts.h"
#include "platform/container/scope.h"

namespace client {

namespace {

class NoLiveOperations final : public IKinoaController, public IKinoaMessagesController {
  platform::ReadOnlyReactiveProperty<bool> IsReady() const override { return _isReady; }
  void GiveRewardsFromKinoa(Rewards) override {}
  platform::Task<bool> TryBuyProduct(platform::StoreProduct, Rewards,
                                     platform::Ref<AnalyticsOffersExposurePrepare>) override {
    co_return false;
  }
  platform::Task<bool> TryWatchAdFromKinoa(std::string, Rewards) override { co_return false; }
  const Inbox& InboxMessages() const override { return _inbox; }
  platform::Task<> DeleteInboxMessage(Message) override { co_return; }

  platform::ReactiveProperty<bool> _isReady;
  Inbox _inbox;
};

}  // namespace

platform::Task<> ShowInterstitialAds() { co_return; }

void InstallGlobalProvisions(platform::Scope& global) {
  global.RegisterAs<NoLiveOperations, IKinoaController, IKinoaMessagesController>();
}

}  // namespace client
