/*
 * Keeps the page of quests equal to the observed data and claims everything at one tap. Each new
 * value of DisplayQuestDto goes through SyncQuestPage, which rebuilds the track, the rows, the
 * streak and the button's visibility. Rows whose countdown ends call RenewQuests, which asks the
 * engine for fresh data. Renewing and claiming each have a flag that lets only one of them run at
 * a time.
 */
#include "client/screens/quests/quests_window.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/state/quests/quests_content.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/quests_config.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/model/context/context_providers.h"
#include "platform/async/application.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void QuestsWindow::Start() {
  _claimAllButton->Clicked.Add([this] { ClaimAllQuestsButtonOnClick().Forget(); }).AddTo(UntilDestroyed());
  // A null value becomes an empty list, so the page is cleared and old rows don't remain.
  _needs->Quests.DisplayQuestDto()
      .Subscribe(
          [this](const Ref<const engine::QuestsDTO>& quests) { SyncQuestPage(quests ? *quests : engine::QuestsDTO{}); })
      .AddTo(UntilDestroyed());
}

void QuestsWindow::SyncQuestPage(const engine::QuestsDTO& quests) {
  const auto track = QuestRewardTrackModel::Create(quests);
  _rewardTrack->Show(track);
  SetQuests(quests);
  // Completed entries include those that waiting quests would reach, so a track of 5 with 2
  // completed leaves 3, even before the claim.
  _streak->Show({.StreakCount = quests.StreakAmount,
                 .TimeLeft = quests.StreakResetTime,
                 .StreakRewards = StreakRewards(),
                 .ObjectivesLeft = std::ssize(track.Models) - track.CountCompleted()});
  _claimAllButton->GetNode().SetActive(
      std::ranges::any_of(quests.Quests, [](const auto& quest) { return Is<engine::ClaimableQuestDTO>(*quest); }));
}

void QuestsWindow::SetQuests(const engine::QuestsDTO& quests) {
  const auto sorted = SortQuests(quests);
  // Tested before rows are added, so the animation runs only when the list goes from empty to
  // filled, not at each update.
  if (_rows.empty() && !sorted.empty()) _listAnimator->SetTrigger("NewQuests");
  // Rows are reused: going from 4 quests to 3 destroys the last row, and the others are filled
  // again.
  for (; _rows.size() > sorted.size(); _rows.pop_back()) _rows.back()->GetNode().Destroy();
  while (_rows.size() < sorted.size()) _rows.emplace_back(_rowTemplate.Instantiate(*_dailyQuestsContainer));
  // The callback may run before Show returns. RenewQuests waits for the next frame first, so the
  // refresh doesn't start in the middle of this loop.
  for (std::size_t i = 0; i < sorted.size(); ++i) _rows[i]->Show(*sorted[i], [this] { RenewQuests().Forget(); });
}

ClientRewards QuestsWindow::StreakRewards() const {
  const auto context = _needs->Contexts.GetGameContext(nullptr, nullptr);
  ClientRewards rewards;
  // The order must stay that of the levels, because QuestStreakModel takes the reward for length n
  // from position n - 1. Each level needs at least one reward, or `at(0)` throws.
  for (const auto& bonus : _needs->Resources.GetGameConfig().Data().QuestsConfig->BonusPerStreakLevel())
    rewards.push_back(ToClientReward(bonus->CreateConcreteRewards(context).at(0), _needs->Resources));
  return rewards;
}

Task<> QuestsWindow::RenewQuests() {
  // Several rows can run out at the same moment; the first call refreshes for all of them and the
  // others return here.
  if (std::exchange(_isRenewing, true)) co_return;
  const Hold renewing([this] { _isRenewing = false; });
  co_await Application::Loop()
      .NextFrame();  // waits until the mirror has raised all events, and updates all rows together
  co_await _needs->MetaBridge.RefreshPlayerData();
}

Task<> QuestsWindow::ClaimAllQuestsButtonOnClick() {
  if (std::exchange(_isClaiming, true)) co_return;
  // Clears the flag however the coroutine ends, including the early return below, so that the
  // button works again.
  const Hold claiming([this] { _isClaiming = false; });
  // Taken before the claim, while the entries still tell which of them are claimable. The quests
  // must not be null here; the button is only active while one of them can be claimed.
  const auto track = QuestRewardTrackModel::Create(*_needs->Quests.DisplayQuestDto().Value());
  for (std::size_t i = 0; i < track.Models.size(); ++i) {
    if (track.Models[i].IsClaimable()) _rewardTrack->OnClaimSuccess(i);
  }
  // Declared outside the claim, so that it lives until the summary has been seen.
  EarnedPrizes::HeldCounters counters;
  const ClientRewards rewards = co_await _needs->Prizes.ClaimQuests(counters);
  // The window may have closed during the claim. The rewards are claimed by then, but there is no
  // summary window left to show them on.
  if (rewards.empty() || IsDestroyed()) co_return;
  co_await _rewardsSummaryWindow->ShowSummary(rewards);
}

void QuestsWindow::Describe(Description<QuestsWindow>& type) {
  // Only parts of the scene are listed. The rows are created at run time from `_rowTemplate`.
  type.Members<&QuestsWindow::_rowTemplate, &QuestsWindow::_dailyQuestsContainer, &QuestsWindow::_listAnimator,
               &QuestsWindow::_rewardTrack, &QuestsWindow::_streak, &QuestsWindow::_claimAllButton,
               &QuestsWindow::_rewardsSummaryWindow>();
}

}  // namespace client
