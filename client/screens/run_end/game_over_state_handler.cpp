#include "client/screens/run_end/game_over_state_handler.h"

#include "client/analytics/events/data_movement.h"
#include "client/analytics/events/run.h"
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
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/time/game_time.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/run_responses.h"

namespace client {

using enum GameOverInputResultType;

platform::Task<InputState> GameOverStateHandler::Handle(InputState state) {
  const platform::Hold music = _audioLink.PlayAndHold(AudioLinkType::GreatJobMusicLoop);
  const GameOverData data = GameOverData::Create(state.As<engine::GameOverInputState>()->ReviveData,
                                                 _inbox.TryGetKinoaMessage(KinoaExternalConst::ReviveOfferKey));
  SendAnalytics(_runAnalytics, OutOfSpinsAnalyticsEvent{StageRatio(_gameData), data.GemsRevivedCost.value_or(0)});

  const GameOverInputResultType answer =
      data.HasAnyRevive() ? co_await ShowOutOfSpinsPopup(_scenes, data) : GameOverRequest;
  if (answer != GameOverRequest) {
    if (const InputState next = co_await Revive(answer, data)) co_return next;
  }
  co_await (_gameData.IsInTournament() ? _tournamentGameOver.HandleTournamentGameOver()
                                       : _runFinished.HandleNormalGame());
  co_return nullptr;
}

engine::ReviveRewardData GameOverStateHandler::RewardOf(GameOverInputResultType answer,
                                                        const GameOverData& data) const {
  if (answer == AdWatched) return data.ReviveOfferFromAds;
  if (answer == PayWithGemsRequest) return data.ReviveOfferFromHardCurrency;
  constexpr auto source = AnalyticPlayerDataMovementSourceType::KinoaBoughtReviveSpecialOffer;
  return ReviveRewardsOf(*data.ReviveOfferFromKinoa, _shop, source)->ToReviveRewardData();
}

platform::Task<InputState> GameOverStateHandler::Revive(GameOverInputResultType answer, GameOverData data) {
  const float missingCurrency = StageRatio(_gameData);
  const engine::ReviveRewardData reward = RewardOf(answer, data);
  const bool isBought = answer == BoughtReviveSpecialOffer;
  if (isBought) _inbox.DeleteInboxMessage(data.ReviveOfferFromKinoa).Forget();
  const auto response = co_await (isBought ? _gameEngineBridge.ReviveFromSpecialOffer(
                                                 reward, "KinoaRevive_" + data.ReviveOfferFromKinoa->Message.Name)
                                           : _gameEngineBridge.Revive(/*adWatched=*/answer == AdWatched));
  if (!IsValidResponse(response->Result)) co_return nullptr;
  if (isBought) {
    _analytics.OnReviveFromSpecialOffer(_runAnalytics, _gameData);
  } else {
    _analytics.OnRevive(_runAnalytics, missingCurrency, data.GemsRevivedCost, answer == AdWatched);
  }

  co_await ShowGenericRewardDisplayPopup(_scenes, GetRewards(reward));
  _gameData.SetNewGameData(response->Game, response->Player->Resources);
  co_await GameTime::DelayGameTime(0.3f);
  co_return response->InputState;
}

}  // namespace client
