/*
 * Claims what an ended season left behind and tells the player about it. TryShow looks for the
 * notification of an ended season, has the engine claim it, removes it, takes over the new player
 * data and only then opens the popup. The popup's content is calculated from the notification, not
 * from the engine's answer.
 */
#include "client/screens/season_pass/season_end.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/rewards/reward_item_display.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/model/notifications/progress.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

// Gives the first match in the container's order, or null if no season has ended.
Ref<engine::SeasonPassEndedNotification> FindSeasonsEnd(const EngineNotificationsContainer& notifications) {
  for (const auto& [id, notification] : notifications.ClaimableNotifications()) {
    if (auto ended = notification.As<engine::SeasonPassEndedNotification>()) return ended;
  }
  return nullptr;
}

}  // namespace

Task<> SeasonPassEndPopupController::Converse(SeasonPassEndPopupModel model) {
  using enum SeasonPassStateAnimatorState;
  for (const auto& tile : _needs->RewardTiles.CreateRewardItems(model.Rewards, *_rewardsHolder))
    tile->LetterForVellum();
  // The popup also opens when there is nothing to show, but then in its NoReward state.
  _endPopupStateAnimator->SetState(model.Rewards.empty() ? NoReward : HasReward);
  co_await NextChoice();
}

void SeasonPassEndPopupController::Describe(Description<SeasonPassEndPopupController>& type) {
  type.Base<ChoicePopup>()
      .Members<&SeasonPassEndPopupController::_rewardsHolder, &SeasonPassEndPopupController::_endPopupStateAnimator>();
}

Task<> SeasonPassCoordinatorHandler::TryShow(PopupMoment) {
  const Ref<engine::SeasonPassEndedNotification> ended = FindSeasonsEnd(_needs.Notifications);
  if (!ended) co_return;
  const auto response = co_await _needs.MetaBridge.ClaimEndOfSeasonPassNotification(*ended);
  // Leaving before the removal keeps the notification, so a later TryShow finds it again.
  if (!IsValidResponse(response->Result)) co_return;
  // Removed only after a valid answer, so that the same season isn't claimed and shown twice. The
  // reference in ended keeps the notification readable for the popup's model below.
  _needs.Notifications.RemoveNotification(ended->Id);
  _needs.PlayerData.SetNewPlayerData(response->Player, true);
  co_await ShowChoicePopup<SeasonPassEndPopupController>(_needs.Scenes, "SeasonPassEndPopup",
                                                         SeasonPassEndPopupModel::Create(_needs.Resources, *ended));
}

}  // namespace client
