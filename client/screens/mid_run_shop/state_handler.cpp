/*
 * Takes the run through its shop state and returns the state that follows. It reports the opening,
 * builds the model, may wait for the map and then shows the shop. Since a move can lead back to
 * the shop, the handler remembers whether its last result was a shop state and treats the next
 * call as part of the same visit.
 */
#include "client/screens/mid_run_shop/state_handler.h"

#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/run/machine/transition_context.h"
#include "client/screens/account/rate_us_popup.h"
#include "client/screens/mid_run_shop/shop_controller.h"
#include "client/utils/async/async_task_utils.h"
#include "platform/scene/assets.h"

namespace client {

using namespace platform;

void ClientVisualConfig::Describe(Description<ClientVisualConfig>& type) {
  type.Member<&ClientVisualConfig::DelayBeforeMidRunShopShowAfterMap>("_delayBeforeMidRunShopShowAfterMap");
}

Task<InputState> MidRunShopStateHandler::Handle(InputState state) {
  // Skips the shop after the last stage of a tournament, because the run ends there and nothing could be used any more.
  const bool isOver = _needs.GameData.IsWorldCompleted();
  if (_needs.GameData.IsInTournament() && isOver) co_return co_await PassBy();

  const auto shop = state.As<const engine::InGameShopInputState>();
  // The id stays the same for the whole visit, so a reroll that leads back here doesn't count as a
  // new shop.
  if (!_isSameInputState) _clientMidRunShopId = Guid::New();
  _needs.Analytics.OnMidRunShopOpen(_needs.RunAnalytics, _clientMidRunShopId, *shop);
  MidRunShopModel model = MidRunShopModel::Create(_clientMidRunShopId, _needs.Resources, shop);
  model.IsReopenFromMidRunShop = _isSameInputState;
  model.IsFirstTimeOpeningMidRunShop = _isFirstTimeSeeingShop.Value() && !_isSameInputState;
  if (!_isSameInputState && _needs.Transition.IsTransitioningFromStageEndMap.IsUsed()) co_await WaitForTheMap();

  const InputState next = co_await ShowMidRunShop(_needs.Scenes, std::move(model));
  // Updated before the check below, so that the first-time flag is cleared when the player leaves
  // the shop and not after a purchase that leads back to it.
  _isSameInputState = Is<engine::InGameShopInputState>(next);
  if (!_isSameInputState && _isFirstTimeSeeingShop.Value()) {
    _isFirstTimeSeeingShop.Set(false);
    co_await _needs.RateUs.TryShow();
  }
  co_return next;
}

Task<InputState> MidRunShopStateHandler::PassBy() {
  // Closes the shop at the engine without showing it; a response that can't be applied gives null.
  const auto response = co_await _needs.Bridge.CloseInGameShop();
  co_return ApplyPlayerAndRun(*response, _needs.PlayerData) ? response->InputState : nullptr;
}

Task<> MidRunShopStateHandler::WaitForTheMap() {
  const auto visuals = LoadAsset<ClientVisualConfig>("client_visuals");
  const Task<> delay = DelaySeconds(visuals->DelayBeforeMidRunShopShowAfterMap);
  // Ends at whichever comes first, the configured delay or the skip of the map.
  co_await WaitUntil([&] { return delay.IsCompleted() || _needs.Transition.IsSkipMap().Value(); });
}

}  // namespace client
