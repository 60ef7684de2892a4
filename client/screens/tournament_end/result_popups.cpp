#include "client/screens/tournament_end/result_popups.h"

#include <fmt/format.h>

#include "client/ui/leaderboard/leaderboard.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/time_texts.h"
#include "client/utils/time/timer.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"

namespace client {

using namespace platform;

void WorldClearedPopup::Describe(Description<WorldClearedPopup>& type) {
  using Self = WorldClearedPopup;
  type.Base<ChoicePopup>()
      .Member<&Self::_heroImage>("_heroImage")
      .Member<&Self::_currentStageText>("_currentStageText")
      .Member<&Self::_tournamentScoreText>("_tournamentScoreText")
      .Member<&Self::_bestTournamentScoreText>("_bestTournamentScoreText")
      .Member<&Self::_currencyBar>("_currencyBar")
      .Member<&Self::_tournamentRemainingTimeText>("_tournamentRemainingTimeText")
      .Member<&Self::_leaderboard>("_leaderboard")
      .Member<&Self::_noInternetTextArea>("_noInternetTextArea")
      .Member<&Self::_playAgainButton>("_playAgainButton");
}

Task<bool> WorldClearedPopup::Converse(WorldClearedModel model) {
  constexpr std::size_t PlayAgain = 1;
  _heroImage->SetPicture(model.HeroImage);
  _currentStageText->SetParams(model.CurrentStage, model.MaxStage);
  _tournamentScoreText->SetParams(model.CurrentTournamentScore);
  _bestTournamentScoreText->SetParams(model.BestTournamentScore);
  _currencyBar->SetValue(static_cast<float>(model.CurrentTournamentScore) /
                         static_cast<float>(std::max<std::int64_t>(model.BestTournamentScore, 1)));
  _noInternetTextArea->SetActive(model.Rows.empty());
  _playAgainButton->SetActive(!model.Rows.empty());
  _leaderboard->GetNode().SetActive(!model.Rows.empty());
  if (!model.Rows.empty()) _leaderboard->Show(model.Rows);

  const auto seconds = static_cast<std::int32_t>(model.TournamentTimeLeft.value_or(TimeSpan()).TotalSeconds());
  const auto show = [self = Weak<WorldClearedPopup>(*this)](std::int32_t left) {
    if (self) self->ShowTournamentRemainingTime(left);
  };
  show(seconds);
  Timer countdown = Timer::StartNewTimer(seconds, show, /*ignoreTimescale=*/true, [show] { show(0); });
  const Hold counting([&countdown] { countdown.Dispose(); });
  co_return co_await NextChoice() == PlayAgain;
}

void WorldClearedPopup::ShowTournamentRemainingTime(std::int32_t seconds) const {
  _tournamentRemainingTimeText->SetParams(GetTimeSpanString(TimeSpan::FromSeconds(seconds)));
  if (seconds == 0) _playAgainButton->SetActive(false);
}

void TournamentEndedPopup::Describe(Description<TournamentEndedPopup>& type) {
  using Self = TournamentEndedPopup;
  type.Base<ChoicePopup>()
      .Member<&Self::_heroIcon>("_heroIcon")
      .Member<&Self::_online>("_online")
      .Member<&Self::_offline>("_offline")
      .Member<&Self::_rankText>("_rankText")
      .Member<&Self::_scoreText>("_scoreText")
      .Member<&Self::_leaderboard>("_leaderboard")
      .Member<&Self::_rewardsArea>("_rewardsArea")
      .Member<&Self::_rewards>("_rewards")
      .Member<&Self::_claimButton>("_claimButton")
      .Member<&Self::_continueButton>("_continueButton");
}

Task<> TournamentEndedPopup::Converse(std::optional<TournamentEndedModel> result) {
  const bool hasRewards = result && !result->Rewards.empty();
  _online->SetActive(result.has_value());
  _offline->SetActive(!result);
  _rewardsArea->SetActive(hasRewards);
  _claimButton->SetActive(hasRewards);
  _continueButton->SetActive(!hasRewards);
  if (result) {
    _heroIcon->SetPicture(result->HeroImage);
    _rankText->SetParams(ToRankString(result->RankNumber), result->RankNumber);
    _scoreText->SetParams(result->FinalScore);
    _leaderboard->Show(result->Rows);
    _rewards->Add(result->Rewards);
  }
  co_await NextChoice();
  co_await _rewards->FlyRewards();
}

Task<bool> ShowWorldCompletePopup(ScenesController& scenes, WorldClearedModel model) {
  return ShowChoicePopup<WorldClearedPopup>(scenes, SceneConsts::WorldCompletePopup, std::move(model));
}

Task<> ShowTournamentEndPopUp(ScenesController& scenes, std::optional<TournamentEndedModel> result) {
  CrashlyticsBridge::Info(fmt::format("Showing tournament ended scene, current online status: {}", result.has_value()));
  return ShowChoicePopup<TournamentEndedPopup>(scenes, SceneConsts::TournamentsEndedPopup, std::move(result));
}

}  // namespace client
