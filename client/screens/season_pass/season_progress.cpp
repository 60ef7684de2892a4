/*
 * Shows how far the player has come in the season. While enabled, the progress bar's component
 * listens to the season's data and to changes of language, and either one runs Show, which sets
 * the nodes, the bar, the texts and the countdown anew. It remembers the end date of the season
 * shown, to recognise a new one, and owns the timer of the countdown. The vault's view keeps no
 * state and shows the model it is given.
 */
#include "client/screens/season_pass/season_progress.h"

#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/season_medals.h"
#include "client/state/quests/season_pass_context.h"
#include "client/ui/progress/progress_bar.h"
#include "client/ui/text/text.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"

namespace client {

using namespace platform;

void SeasonPassProgressBarController::OnEnable() {
  // Reads the current season itself, so the same function serves both events below. Without a
  // season it does nothing, and what was shown last stays.
  const auto show = [this] {
    if (const auto season = _needs->SeasonPass.SeasonPassDTOWithoutMilestones().Value()) Show(*season);
  };
  // Both subscriptions end when the component is disabled, because each OnEnable makes new ones
  // and they would otherwise pile up.
  _needs->SeasonPass.SeasonPassDTOWithoutMilestones().Subscribe(show).AddTo(UntilDisabled());
  // The season's name is set as finished text, so it has to be set again when the language
  // changes.
  TheLocalization().Localized.Add(show).AddTo(UntilDisabled());
}

void SeasonPassProgressBarController::Show(const engine::SeasonPassDTO& season) {
  for (const Weak<Node>& node : _hideInVault) node->SetActive(!season.IsInVault);
  for (const Weak<Node>& node : _showOnVault) node->SetActive(season.IsInVault);
  Fill(season);
  if (_seasonPassText) _seasonPassText->SetText(_needs->Resources.GetSeasonPass(season.Id)->Name());
  if (_vaultProgressText) _vaultProgressText->SetParams(season.CurrentSeasonPassCurrencyAmount);
  if (_timeUntilSeasonPassEnd) StartCountdown(season.EndDateInUtc);
}

// The end date identifies the season. std::exchange stores the new date and returns the old one,
// so the bar is reset once per season and later updates continue from where it stands.
void SeasonPassProgressBarController::Fill(const engine::SeasonPassDTO& season) {
  // Resets the bar for a new season, because its animation can only go forwards.
  if (std::exchange(_endOfShownSeason, season.EndDateInUtc) != season.EndDateInUtc)
    _progressBarController->ResetProgressBar();
  // The bar counts from 1 and the milestones from 0. Index 3 with 15 medals becomes level 4 with
  // progress 15, and targetOf takes the 1 off again, so level 4 asks for the medals of index 3.
  const LevelAndProgress end{season.CurrentMilestoneIndex + 1,
                             static_cast<std::int32_t>(season.CurrentSeasonPassCurrencyAmount)};
  const auto targetOf = [&](std::int32_t number) { return GetFullMedalsCountForMilestoneIndex(season, number - 1); };
  _progressBarController->ContinueTo(end, /*isMaxLevel=*/nullptr, targetOf).Forget();
}

void SeasonPassProgressBarController::StartCountdown(DateTime end) {
  // Show can run many times while the component is enabled. Without this, an earlier timer could
  // go on writing to the same text.
  _timer.Dispose();
  // Ignores the time scale, because the season ends in real time even if the game is slowed down
  // or paused. The last callback passes 0, which hides the text.
  _timer = Timer::StartNewTimer(
      _needs->Clock.GetRemainingSeconds(end), [this](std::int32_t seconds) { SyncTimeLeft(seconds); },
      /*ignoreTimescale=*/true, [this] { SyncTimeLeft(0); });
}

// Uses the optional text without a check, so it may run only where that text exists; Show starts
// the countdown only in that case.
void SeasonPassProgressBarController::SyncTimeLeft(std::int32_t secondsLeft) const {
  _timeUntilSeasonPassEnd->GetNode().SetActive(secondsLeft > 0);
  if (secondsLeft > 0) _timeUntilSeasonPassEnd->SetParams(TimeLeftText(secondsLeft));
}

void SeasonPassProgressBarController::Describe(Description<SeasonPassProgressBarController>& type) {
  using Self = SeasonPassProgressBarController;
  // The strings repeat the names of the fields, so a renamed field has to be renamed here too.
  // Show tests these three texts before use because they may be absent.
  type.Members<&Self::_progressBarController, &Self::_seasonPassText, &Self::_timeUntilSeasonPassEnd,
               &Self::_vaultProgressText, &Self::_hideInVault, &Self::_showOnVault>()
      .Tagged(Optional{"_seasonPassText"})
      .Tagged(Optional{"_timeUntilSeasonPassEnd"})
      .Tagged(Optional{"_vaultProgressText"});
}

// Makes the view visible but never hides it, and doesn't look at IsInVault, so the caller decides
// when the vault is due.
void SeasonPassVaultView::Show(const SeasonPassVaultModel& model) const {
  GetNode().SetActive(true);
  // The parameters go by position: medals per step, gems per step, then the limit. Another order
  // would put the numbers in the wrong places of the text.
  _seasonPassVaultInfoText->SetParams(model.MedalsGroupSize, model.GemsRewardCountForMedalsGroup, model.MostGems);
  _getPremiumPassButton->SetActive(model.AllowedToBuyPremiumSeasonPass);
  if (_bonusText) _bonusText->SetParams(model.GemsReward);
}

void SeasonPassVaultView::Describe(Description<SeasonPassVaultView>& type) {
  type.Members<&SeasonPassVaultView::_seasonPassVaultInfoText, &SeasonPassVaultView::_getPremiumPassButton,
               &SeasonPassVaultView::_bonusText>()
      .Tagged(Optional{"_bonusText"});
}

}  // namespace client
