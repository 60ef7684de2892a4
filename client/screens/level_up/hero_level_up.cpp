/*
 * Sums up one or more level-ups in a single model and plays the screen that celebrates them.
 * Create merges the notifications, and ShowHeroLevelUp loads the scene, waits for ShowUntilClose
 * and unloads it. On the screen, rewards that can't be doubled fly first. Then the player
 * continues or watches an advert, the rest flies, and the counters rise. Both buttons answer
 * through one shared value, _rvWatched.
 */
#include "client/screens/level_up/hero_level_up.h"

#include <algorithm>

#include "client/infra/content/assets/world_assets.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "engine/dto/player_dto.h"
#include "engine/model/notifications/progress.h"
#include "platform/core/log.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using LevelUpScreen = HeroLevelUpSceneController;

std::optional<HeroLevelUpProgressModel> HeroLevelUpProgressModel::Create(
    const VarnholdResourceProvider& resourceProvider, const UnlockProgressionRepository& unlockProgressionRepository,
    IGrantBook& grants, std::span<const Ref<engine::HeroLevelUpNotification>> levelUps) {
  // Also guards the search below, which needs at least one element.
  if (levelUps.empty()) return std::nullopt;
  // The level-ups may come in any order. Steps from index 3 to 4 and from 4 to 5 are shown as one
  // jump from 3 to 5.
  const auto [first, last] = std::ranges::minmax(
      levelUps, {}, [](const auto& levelUp) { return levelUp->LevelUpAggregatedData.CurrentLevelIndex; });
  ClientRewards rewards, doubledBefore;
  std::vector<Doubling> doublings;
  for (const auto& levelUp : levelUps) {
    ClientRewards own = ToClientRewards(levelUp->LevelUpAggregatedData.Rewards, resourceProvider);
    // The name is built from the notification's id, so the same level-up leads to the same grant
    // whenever the model is made again.
    const Grant doubling("doubling of level-up " + levelUp->Id.ToString());
    if (grants.IsServed(doubling)) {
      // Must be copied before Double, as it stands for the extra share alone. With 50 gems already
      // doubled, 50 go here and 100 into the rewards, and CountIn later adds only the difference.
      std::ranges::copy(own, std::back_inserter(doubledBefore));
      Double(own);
    } else {
      // Reads the rewards here because they are moved away below.
      doublings.push_back({doubling, GetMetaGameResources(own)});
    }
    std::ranges::move(own, std::back_inserter(rewards));
  }
  // The advert doubles all the level-ups or none. If one of three has been doubled before, only
  // two doublings are left, so the list is emptied and the advert's button stays hidden.
  if (doublings.size() < levelUps.size()) doublings.clear();
  const std::int32_t previous = first->LevelUpAggregatedData.PreviousLevelIndex;
  const std::int32_t current = last->LevelUpAggregatedData.CurrentLevelIndex;
  return HeroLevelUpProgressModel{
      .PreviousLevelIndex = previous,
      .CurrentLevelIndex = current,
      .UnlockedSequenceModel = UnlockEntitiesAndFeaturesSequenceModel::Create(unlockProgressionRepository, levelUps),
      .Rewards = Aggregate(rewards),
      .Doublings = std::move(doublings),
      .HasNewHeroUnlocked = unlockProgressionRepository.GetLevelJumpModel(previous, current).HasNewHeroUnlocked,
      .DoubledBefore = std::move(doubledBefore)};
}

void LevelUpScreen::Describe(Description<LevelUpScreen>& type) {
  type.Base<SceneController>()
      .Members<&LevelUpScreen::_fader, &LevelUpScreen::_previousLevelText, &LevelUpScreen::_currentLevelText,
               &LevelUpScreen::_rewardsArea, &LevelUpScreen::_rewards, &LevelUpScreen::_newHero,
               &LevelUpScreen::_newHeroImage, &LevelUpScreen::_newHeroText, &LevelUpScreen::_buttons,
               &LevelUpScreen::_tapToContinueButton, &LevelUpScreen::_tapToSeeRVButton,
               &LevelUpScreen::_delayBeforeLevelUpNotDoubleAbleRewardsFly>();
}

Task<bool> LevelUpScreen::ShowUntilClose(HeroLevelUpProgressModel model) {
  _needs->TopBar
      .ShowPlayerLevelWithProgressBar(*this, {TopBarItemType::Gem, TopBarItemType::Coins, TopBarItemType::PlayerLevel},
                                      SettingsIcon::Shown, /*isInTutorial=*/false)
      .AddTo(UntilDestroyed());
  _fader->DisplayImmediate();
  // Indexes count from 0 and shown levels from 1, so index 3 reads as 4.
  _previousLevelText->SetText(std::to_string(model.PreviousLevelIndex + 1));
  _currentLevelText->SetText(std::to_string(model.CurrentLevelIndex + 1));
  _rewardsArea->SetActive(!model.Rewards.empty());
  _rewards->Add(model.Rewards, /*isEarned=*/false);  // stays until the player continues
  _newHero->SetActive(static_cast<bool>(model.HasNewHeroUnlocked));
  if (const auto hero = model.HasNewHeroUnlocked) {
    _newHeroImage->SetPicture(hero->Sprite());
    _newHeroText->SetParams(hero->Name());
  }

  co_await Pause(_delayBeforeLevelUpNotDoubleAbleRewardsFly);
  co_await _rewards->FlyRewards(/*flyOnlyNotDoubleAble=*/true);
  // Tells whether anything is left in the row once the rewards that can't be doubled have flown.
  // If not, the area and the advert's button are hidden, and the player can only continue.
  const bool hasCurrencies = !_rewards->Rewards().empty();
  _rewardsArea->SetActive(hasCurrencies);
  _tapToSeeRVButton->GetNode().SetActive(hasCurrencies && !model.Doublings.empty());
  const bool rvWatched = co_await WaitForPressingContinue();
  if (rvWatched) co_await _rewards->MultiplyRewards(model.Doublings);
  // Taken after the doubling, so that the counters rise by the doubled amounts, and before the
  // flight, while the rewards are still in the row.
  const ClientRewards arriving = _rewards->Rewards();
  co_await _rewards->FlyRewards();
  CountIn(arriving, model.DoubledBefore);
  co_await UnlessClosed(RollUp(*_fader));
  // The unlocks wait until this popup has rolled up. Moving them out is fine because the model is
  // this method's own copy.
  co_await ShowUnlockSequence(_needs->Scenes, std::move(model.UnlockedSequenceModel));
  _needs->TutorialEvents.OnLevelUpClaimed();
  co_return rvWatched;
}

void LevelUpScreen::CountIn(const ClientRewards& rewards, const ClientRewards& counted) const {
  const auto before = GetMetaGameResources(counted);
  for (const auto& [resource, amount] : GetMetaGameResources(rewards)) {
    // Any resource other than hard currency is counted as soft currency.
    VisualResource<std::int64_t>& counter = resource == engine::MetaGameResourceType::HardCurrency
                                                ? _needs->PlayerData.HardCurrency()
                                                : _needs->PlayerData.SoftCurrency();
    const std::int64_t* const isThere = before.Find(resource);
    // Touches only a counter whose updates are blocked; otherwise its shown value is left alone.
    // If it shows 200, with 100 arriving and 50 of them counted before, it goes to 250.
    if (counter.BlockVisualUpdate().IsUsed())
      counter.SetOnlyVisual(counter.Visual().Value() + amount - (isThere ? *isThere : 0));
  }
}

// Ends with false from the continue button, or with true once an advert has been shown. The
// subscriptions are locals, so neither button has an effect after this method has ended.
Task<bool> LevelUpScreen::WaitForPressingContinue() {
  _buttons->SetTrigger("ShowButtons");
  const Subscription continuing = _tapToContinueButton->Clicked.Add([this] { _rvWatched.Give(false); });
  const Subscription watching = _tapToSeeRVButton->Clicked.Add([this] { TryShowAdvert().Forget(); });
  const bool rvWatched = co_await _rvWatched.Wait();
  _buttons->SetTrigger("HideButtons");
  co_return rvWatched;
}

Task<> LevelUpScreen::TryShowAdvert() {
  if (co_await _needs->Ads.TryShowAd(AdvertPlacement)) {
    _rvWatched.Give(true);
  } else {
    // Gives no answer, so WaitForPressingContinue goes on waiting and the player can try again or
    // continue.
    Log::Error("HeroLevelUpView: failed to show ad");
  }
}

Task<bool> ShowHeroLevelUp(ScenesController& scenes, HeroLevelUpProgressModel model) {
  const auto screen = co_await ShowSceneAs<LevelUpScreen>(scenes, SceneConsts::HeroLevelUp);
  // The screen gets a copy, since it moves the unlocks out of its model and the whole model is
  // needed again below.
  const Task<bool> shown = screen->ShowUntilClose(model);
  // Waits for the end before asking for the result, so that the scene can be unloaded in between.
  // If the task ended because the screen was closing, the unloading is skipped.
  co_await shown.End();
  if (!shown.IsEndedByClosing()) co_await scenes.UnloadScene(SceneConsts::HeroLevelUp);
  const bool rvWatched = co_await shown;
  // Fetched from the global scope rather than through the screen, whose scene may be unloaded by
  // now.
  TheScenes().Global().Get<TutorialGlobalEvents>().OnShowHeroLevelUpFinished(model);
  co_return rvWatched;
}

}  // namespace client
