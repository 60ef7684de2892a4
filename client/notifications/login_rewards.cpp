#include "client/notifications/login_rewards.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/rewards.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/model/notifications/account.h"
#include "engine/model/requests/claim_requests.h"

namespace client {

using namespace platform;

namespace {

using Gift = engine::FacebookLoginRewardsNotification;
using Handler = FacebookLoginRewardsNotificationHandler;

class FacebookLoginRewardImmediateNotification final : public IImmediateNotification {
 public:
  FacebookLoginRewardImmediateNotification(Ref<Gift> gift, Handler& handler)
      : _gift(std::move(gift)), _handler(handler) {}

  Task<bool> Handle(ScenesController& scenes, InputState) override {
    if (!scenes.GetLoadedSceneController(SceneConsts::NavigationBar))
      co_return false;  // the bar to which the rewards fly isn't there yet
    co_await _handler.Handle(_gift, scenes);
    co_return true;
  }

 private:
  Ref<Gift> _gift;
  Handler& _handler;
};

}  // namespace

void Handler::Initialize() {
  const auto& claimables = _needs.Notifications.ClaimableNotifications();
  _additions = claimables.ObserveAdd().Subscribe([this](const auto& added) { OnClaimableAdd(added.Value); });
  for (const auto& [id, waiting] : claimables) OnClaimableAdd(waiting);
}

void Handler::OnClaimableAdd(const Ref<engine::IClaimableNotification>& notification) {
  if (const Ref<Gift> gift = notification.As<Gift>())
    _needs.Notifications.AddImmediateNotification(Make<FacebookLoginRewardImmediateNotification>(gift, *this));
}

Task<> Handler::Handle(Ref<Gift> gift, ScenesController& scenes) {
  const auto response =
      co_await _needs.MetaBridge.ClaimFacebookLoginRewards(engine::ClaimFacebookLoginRewardsRequest(*gift));
  if (!ApplyPlayer(*response, _needs.PlayerData)) co_return;
  co_await ShowGenericRewardDisplayPopup(scenes, ToClientRewards(response->Rewards, _needs.Resources));
}

}  // namespace client
