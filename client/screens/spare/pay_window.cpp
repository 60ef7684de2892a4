/*
 * Leads the player through the result of a completed stage in a fixed order. Converse first shows
 * the gains, then, outside the tutorial, the unlocked symbols, the next stage of interest and the
 * milestone track. After that the continue button appears, and the player's choice lets the gains
 * fly to their counters while the experience bar fills. The player level is held back until this
 * is over, because the bar starts from the shown value and ends at the true one. Stage numbers
 * count from 1 here, while the special stages are looked up by an index that counts from 0.
 */
#include "client/screens/spare/pay_window.h"

#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/run/run_notifications.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/screens/spare/experience_sequence.h"
#include "client/screens/spare/milestone_track.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/progress/progress_bar.h"
#include "client/ui/rewards/reward_labels.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "platform/async/task_extensions.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using PayWindow = StageCompletedPayWindowController;

Task<> ShowStageCompletedPayPopup(ScenesController& scenes, StageEndMapModel model) {
  return ShowChoicePopup<PayWindow>(scenes, "StageCompletedPayPopup", std::move(model));
}

void PayWindow::Describe(Description<PayWindow>& type) {
  type.Base<ChoicePopup>()
      .Members<&PayWindow::_levelText, &PayWindow::_newHighScoreContainer, &PayWindow::_track, &PayWindow::_experience,
               &PayWindow::_marksText, &PayWindow::_midRunShopContainer, &PayWindow::_symbolUnlockedContainer,
               &PayWindow::_symbolUnlockedAmountText, &PayWindow::_symbolUnlockedContentContainer, &PayWindow::_tile,
               &PayWindow::_upNextArea, &PayWindow::_nextRewardAtStageText, &PayWindow::_upComingRewardsHolder,
               &PayWindow::_nextMidRunShop, &PayWindow::_nextSymbolUnlocked, &PayWindow::_continueButton>();
}

// The coroutine keeps the model by value, so the reference to its data stays valid across the
// waits below.
Task<> PayWindow::Converse(StageEndMapModel model) {
  const StageCompletedData& data = *model.StageCompletedData;
  const bool isInTutorial = _needs->GameData.IsInTutorial().Value();
  // The hold lives until the coroutine ends, so the player level is still in the top bar when the
  // experience flies there.
  const Hold topBar = _needs->TopBar.ShowPlayerLevelWithProgressBar(*this, {TopBarItemType::PlayerLevel},
                                                                    SettingsIcon::Hidden, isInTutorial);
  ShowGains(data);
  // The button below appears only after this wait, so the player can't continue before the track
  // and the first experience animation have finished.
  if (!isInTutorial) co_await ShowProgress(data);
  _continueButton->SetActive(true);
  co_await NextChoice();

  co_await FlyGains(data);
  // The release must follow the flight. If it came earlier, the shown level could already equal
  // the true one, and the bar would have nothing to fill.
  model.ReleasePlayerLevel();
  co_await UnlessClosed(_needs->LevelUps.TryShowHeroLevelUpNotification(/*checkIsDelayed=*/true));
}

void PayWindow::ShowGains(const StageCompletedData& data) {
  _levelText->SetText(ScriptLocalization::Code_StageCompletedPayWindowView::FinishedLevelFormat(data.NewStageIndex));
  _newHighScoreContainer->SetActive(_needs->Spin.DidReachHighScoreThisSpin());
  _experience->SetData(data.XPAwarded);
  _experience->GetNode().SetActive(data.XPAwarded.FinalExperienceGiven > 0);
  // The 0 only stands in when there are no marks, and the next line hides the text in that case.
  _marksText->SetParams(data.MidRunShopCurrencyAmount.value_or(0));
  _marksText->GetNode().SetActive(data.MidRunShopCurrencyAmount.has_value());
  // When stage number 5 is finished, its end event is found at index 4.
  _midRunShopContainer->SetActive(_needs->SpecialStages.GetEndEvent(data.NewStageIndex - 1) ==
                                  SpecialStageDisplayType::MidRunShop);
}

// New players don't see this part.
Task<> PayWindow::ShowProgress(const StageCompletedData& data) {
  ShowUnlocked(data.UnlockedEntities);
  SyncUpNext(data);
  co_await ShowTrack(data);
  // ShowGains has hidden this node if no experience was given, so it must run before this check.
  if (!_experience->GetNode().IsActive()) co_return;
  // The first part is waited for and so delays the continue button. The second part runs on its
  // own while the button is already there.
  co_await _experience->PreContinueButtonAppearAnimations();
  _experience->PostContinueButtonAppearAnimations().Forget();
}

void PayWindow::ShowUnlocked(const std::vector<Guid>& entityIds) {
  constexpr float SecondsBetweenTiles = 0.075f;
  std::vector<Ptr<const IBaseEntityAsset>> unlocked;
  for (const Guid& id : entityIds) {
    // Ids without an asset are left out, so the amount below counts the tiles that can be shown.
    if (const auto asset = _needs->Resources.GetEntity(id)) unlocked.push_back(asset);
  }
  if (unlocked.empty()) return;
  _symbolUnlockedContainer->SetActive(true);
  // The size is read before the vector is moved into the call below.
  _symbolUnlockedAmountText->SetParams(static_cast<std::int32_t>(unlocked.size()));
  auto& pool = GetScope().Own<EntityUIOptionController::Pool>(_tile, PoolSettings{});
  // The tiles appear one after another without holding up the rest of the window, and the token
  // ties this work to the life of the popup.
  ShowUnlockedEntities(std::move(unlocked), pool, _symbolUnlockedContentContainer, _unlockedDisplays,
                       SecondsBetweenTiles, SecondsBetweenTiles, DestroyToken())
      .Forget();
}

// Finds the next stage that has an unclaimed milestone, a shop or new symbols.
void PayWindow::SyncUpNext(const StageCompletedData& data) {
  // After stage 5 in a world of 20, the search runs from 6 to 20 and stops at the first stage that
  // has something. After the last stage the loop doesn't run, and the area isn't switched on.
  for (std::int32_t stage = data.NewStageIndex + 1; stage <= _needs->GameData.WorldStagesCount(); ++stage) {
    const auto milestone = _needs->GameData.StageCompletedNumberToMilestone().Find(stage);
    // With a best score of 8, the milestone of stage 7 is skipped because the hero has passed it
    // before, and one at stage 10 counts.
    const bool hasRewards =
        milestone && stage > data.BestScoreStageIndexWithHero && !(*milestone)->MilestoneRewards.empty();
    const bool hasShop = _needs->SpecialStages.GetEndEvent(stage - 1) == SpecialStageDisplayType::MidRunShop;
    const bool hasUnlocks = stage == data.NextLevelEntitiesUnlocked;
    if (!hasRewards && !hasShop && !hasUnlocks) continue;

    // One stage can have several of these at once, so each part is switched by its own flag.
    _upNextArea->SetActive(true);
    _nextRewardAtStageText->SetParams(stage);
    _nextMidRunShop->SetActive(hasShop);
    _nextSymbolUnlocked->SetActive(hasUnlocks);
    _upComingRewardsHolder->SetActive(hasRewards);
    if (hasRewards)
      RewardBannerController::CreateBanners(ToClientRewards((*milestone)->MilestoneRewards, _needs->Resources),
                                            *_upComingRewardsHolder);
    return;
  }
}

Task<> PayWindow::ShowTrack(const StageCompletedData& data) {
  // A challenge has no track. The completed task lets the caller wait in the same way in both
  // cases.
  if (_needs->GameData.IsInChallenge()) return Task<>::CompletedTask();
  _track->GetNode().SetActive(true);
  const auto stages = static_cast<std::int32_t>(_needs->GameData.WorldStagesCount());
  return _track->SetData(StageMilestoneTrackModel::Create(data.NewStageIndex, data.BestScoreStageIndexWithHero, stages,
                                                          _needs->SpecialStages, _needs->Resources,
                                                          _needs->Tournament));
}

// Gathers one task for the marks and two for the experience, then waits for them together. If
// nothing was gained, the list is empty.
Task<> PayWindow::FlyGains(const StageCompletedData& data) {
  const auto placeOf = [](const Component& gain) { return gain.GetNode().WorldRect().Center(); };
  std::vector<Task<>> gains;
  if (const auto marks = data.MidRunShopCurrencyAmount) {
    gains.push_back(_needs->ShopGains.AddMidRunShopCurrency(*marks, placeOf(*_marksText)));
  }
  if (const auto experience = static_cast<std::int32_t>(data.XPAwarded.FinalExperienceGiven)) {
    gains.push_back(ExperienceRewardDisplay::SpawnFlyToTargetAndDestroy(experience, GetNode(), placeOf(*_experience)));
    gains.push_back(ShowEXPProgressBar());
  }
  return UnlessClosed(WhenAll(std::move(gains)));
}

// Fills the bar from the shown value, which the caller holds back, to the true one.
Task<> PayWindow::ShowEXPProgressBar() {
  constexpr float SecondsPerLevel = 1;
  auto& level = _needs->PlayerData.PlayerLevelIndex();
  auto& experience = _needs->PlayerData.PlayerExperience();
  // The two pairs are the level and the experience, first as shown and then as they are. The
  // callback gives the maximum experience of a level, which is needed when the fill passes from
  // one level into the next.
  const ProgressBarModel progress = ProgressBarModel::Create(
      {level.Visual().Value(), static_cast<std::int32_t>(experience.Visual().Value())},
      {level.Data().Value(), static_cast<std::int32_t>(experience.Data().Value())}, {}, [this](std::int32_t index) {
        return static_cast<std::int32_t>(_needs->Resources.GetPlayerLevelMaxExperience(index));
      });
  // The bar is a local of the coroutine and stays alive until the progress has been shown.
  ExperienceProgressBarLerp bar(_needs->PlayerData);
  co_await bar.ShowProgress(SecondsPerLevel, progress);
}

}  // namespace client
