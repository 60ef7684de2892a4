/*
 * Decides how a run that is out of spins goes on. Handle collects the revive offers, takes the
 * player's answer or an already paid voucher, and lets Revive or ReviveByVoucher ask the engine.
 * Both finish in ShowRevival, which shows the reward, updates the mirrored game data and returns
 * the engine's next state. A null state from them means refusal, and Handle then closes the run
 * just as if the player had declined.
 */
#include "client/screens/run_end/game_over_state_handler.h"

#include "client/analytics/events/run.h"
#include "client/contracts/client_reward_data.h"
#include "client/contracts/screens/rewards.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/screens/revive/out_of_spins.h"
#include "client/screens/run_end/run_finished_flow.h"
#include "client/screens/tournament_end/tournament_game_over.h"
#include "client/state/liveops/keys.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/store/order_book.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/time/game_time.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/run_responses.h"

namespace client {

using enum GameOverInputResultType;

platform::Task<InputState> GameOverStateHandler::Handle(InputState state) {
  // Held until Handle returns, so the music goes on through the popup, the revival and the closing
  // of the run.
  const platform::Hold music = _needs.Audio.PlayAndHold(AudioLinkType::GreatJobMusicLoop);
  const GameOverData data = GameOverData::Create(state.As<engine::GameOverInputState>()->ReviveData,
                                                 _needs.Messages.GetKinoaMessages(KinoaExternalConst::ReviveOfferKey));
  // Sent before the offers are checked, so a run without a possible revive is reported too, with a
  // cost of 0 where there is no gem price.
  SendAnalytics(_needs.RunAnalytics,
                OutOfSpinsAnalyticsEvent{StageRatio(_needs.GameData), data.GemsRevivedCost.value_or(0)});

  if (data.HasAnyRevive()) {
    const bool isPaidFor = !_needs.Orders.Vouchers(Voucher::Kind::Revive).empty();
    const GameOverInputResultType answer =
        isPaidFor ? BoughtReviveSpecialOffer : co_await ShowOutOfSpinsPopup(_needs.Scenes, data);
    if (answer != GameOverRequest) {
      // A refused revive doesn't return here but falls through to the end of the run below.
      if (const InputState next = co_await Revive(answer, data)) co_return next;
    }
  }
  co_await (_needs.GameData.IsInTournament() ? _needs.GameOver.HandleTournamentGameOver()
                                             : _needs.RunFinished.HandleNormalGame());
  co_return nullptr;
}

platform::Task<InputState> GameOverStateHandler::Revive(GameOverInputResultType answer, GameOverData data) {
  if (answer == BoughtReviveSpecialOffer) co_return co_await ReviveByVoucher();
  // Read before the request, so the event carries the ratio at which the stage was lost and not
  // one from after the revive.
  const float missingCurrency = StageRatio(_needs.GameData);
  // Handle has filtered out the refusal and the voucher has its own branch, so an answer other
  // than AdWatched counts as paid in hard currency, both for the engine and for the reward shown.
  const bool adWatched = answer == AdWatched;
  const auto response = co_await _needs.Bridge.Revive(adWatched);
  if (!IsValidResponse(response->Result)) co_return nullptr;
  _needs.Analytics.OnRevive(_needs.RunAnalytics, missingCurrency, data.GemsRevivedCost, adWatched);
  co_return co_await ShowRevival(response, adWatched ? data.ReviveOfferFromAds : data.ReviveOfferFromHardCurrency);
}

platform::Task<InputState> GameOverStateHandler::ReviveByVoucher() {
  // Needs at least one revive voucher, as back() on an empty list is undefined. The voucher is
  // copied, so the awaits below don't depend on the order book's list.
  const Voucher voucher = _needs.Orders.Vouchers(Voucher::Kind::Revive).back();
  const engine::ReviveRewardData reward = ToReviveRewardData(voucher);
  for (const auto& offer : _needs.Messages.GetKinoaMessages(KinoaExternalConst::ReviveOfferKey)) {
    if (offer->Message.Name == voucher.Subject) _needs.Messages.DeleteInboxMessage(offer).Forget();
  }
  const auto response =
      co_await _needs.Bridge.ReviveFromSpecialOffer(voucher.Grant(), reward, "KinoaRevive_" + voucher.Subject);
  if (!IsValidResponse(response->Result)) co_return nullptr;
  // Reported before ShowRevival replaces the game data that is passed here.
  _needs.Analytics.OnReviveFromSpecialOffer(_needs.RunAnalytics, _needs.GameData);
  co_return co_await ShowRevival(response, reward);
}

// The game data changes only once the reward popup has been awaited, so the screen behind it
// doesn't show the revived run early. The response is held by reference count and stays alive
// across the awaits.
platform::Task<InputState> GameOverStateHandler::ShowRevival(platform::Ref<const engine::ReviveResponse> response,
                                                             engine::ReviveRewardData reward) {
  co_await ShowGenericRewardDisplayPopup(_needs.Scenes, GetRewards(reward));
  _needs.GameData.SetNewGameData(response->Game, response->Player->Resources);
  co_await GameTime::DelayGameTime(0.3f);
  co_return response->InputState;
}

}  // namespace client
