/*
 * Shows how a tournament ended for the player and hands over to the summary of the rewards. An
 * absent result stands for being offline and switches to the offline view. The popup fills its
 * fields once, waits for a single button, and then either ends or rolls up and plays the summary.
 */
#include "client/screens/tournament_end/ended_popup.h"

#include <fmt/format.h>

#include "client/state/bars/top_bar_requests.h"
#include "client/ui/leaderboard/leaderboard.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

void TournamentEndedPopup::Describe(Description<TournamentEndedPopup>& type) {
  using Self = TournamentEndedPopup;
  type.Base<ChoicePopup>()
      .Members<&Self::_heroIcon, &Self::_heroBackgroundImage, &Self::_online, &Self::_offline, &Self::_rankText,
               &Self::_scoreText, &Self::_leaderboard, &Self::_rewardsArea, &Self::_rewards,
               &Self::_rewardsSummaryWindow, &Self::_claimButton, &Self::_continueButton>();
}

Task<> TournamentEndedPopup::Converse(std::optional<TournamentEndedModel> result) {
  // The bar shows only currencies, because its countdown and score would be those of the next tournament.
  const Hold topBar =
      _needs->TopBar.ShowResourcesOnly(*this, {TopBarItemType::Gem, TopBarItemType::Coins}, SettingsIcon::Hidden);
  // There are three cases: no result shows the offline view and Continue, a result without rewards
  // the online view and Continue, and a result with rewards the online view and Claim. True also
  // implies that `result` has a value, on which the summary below relies.
  const bool hasRewards = result && !result->Rewards.empty();
  CrashlyticsBridge::Info(
      fmt::format("TournamentEndedWindowController HandleDataInternal {}", result ? "True" : "False"));
  CrashlyticsBridge::Info(fmt::format("has rewards: {}", hasRewards ? "True" : "False"));
  _online->SetActive(result.has_value());
  _offline->SetActive(!result);
  _rewardsArea->SetActive(hasRewards);
  _claimButton->SetActive(hasRewards);
  _continueButton->SetActive(!hasRewards);
  if (result) {
    _heroIcon->SetPicture(result->HeroImage);
    _heroBackgroundImage->SetPicture(result->HeroBackgroundImage);
    _rankText->SetParams(ToRankString(result->RankNumber), result->RankNumber);
    _scoreText->SetParams(result->FinalScore);
    _leaderboard->Show(result->Rows);
    _rewards->Add(result->Rewards);
  }
  // Which button was pressed doesn't matter, because only one of Claim and Continue is active.
  co_await NextChoice();
  if (!hasRewards) co_return;
  co_await RollUp();
  // The summary window is a member of the popup, so the conversation must last until it has
  // finished.
  co_await _rewardsSummaryWindow->ShowSummary(result->Rewards);
}

// Not a coroutine itself, so the log entry is written at the call, before the result is moved into
// the popup.
Task<> ShowTournamentEndPopUp(ScenesController& scenes, std::optional<TournamentEndedModel> result) {
  CrashlyticsBridge::Info(
      fmt::format("Showing tournament ended scene, current online status: {}", result ? "True" : "False"));
  return ShowChoicePopup<TournamentEndedPopup>(scenes, "TournamentsEndedPopup", std::move(result));
}

}  // namespace client
