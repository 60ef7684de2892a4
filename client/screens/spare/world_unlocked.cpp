/*
 * Presents the end of a world as one sequence. TryDisplay fills the window, fades it in, moves the
 * star bar after a win, shows the boosts and then waits for a tap, after which the rewards fly
 * away and the window closes. The tap arrives through OnClickedClose, which completes a task
 * source that exists just during that wait. The symbol tiles come from a pool that Inject creates,
 * so Inject must run before the first display.
 */
#include "client/screens/spare/world_unlocked.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/text/terms/progress.h"
#include "client/utils/async/pause.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

// Seconds for which the mark of a newly reached hero stays before the bar moves on to the next
// one.
constexpr float HeroReachedPause = 0.1f;

}  // namespace

void WorldUnlockedUi::Describe(Description<WorldUnlockedUi>& type) {
  using This = WorldUnlockedUi;
  type.Members<&This::_fader, &This::_windowView, &This::_showIfWon, &This::_showIfLost, &This::_titleText,
               &This::_tile, &This::_container, &This::_hideWhenNoSymbolsUnlocked, &This::_rewardItemDisplaysArea,
               &This::_currentHeroImage, &This::_nextHeroImage, &This::_upComingNextHeroSprite, &This::_heroProgressBar,
               &This::_progressBarText, &This::_showOnHeroUnlocked, &This::_tapToCollect, &This::_progressBarTime,
               &This::_progressBarStartDelayTime, &This::_timeBetweenRewardsFlight, &This::_delayBetweenSymbolSpawn,
               &This::_delayBeforeSymbolSpawn>()
      .Tagged(Operation::Of<&This::OnClickedClose>());
}

void WorldUnlockedUi::Inject(const Needs& needs) {
  _needs = needs;
  // The pool belongs to the component's scope, and the member only points to it.
  _pool = GetScope().Own<EntityUIOptionController::Pool>(_tile, PoolSettings{});
}

Task<> WorldUnlockedUi::TryDisplay(WorldUnlockedModel model) {
  const ClientRewards rewards = RewardsOf(model);
  _windowView->SetActive(true);
  for (const Weak<Node>& node : _showIfWon) node->SetActive(model.DidWin);
  for (const Weak<Node>& node : _showIfLost) node->SetActive(!model.DidWin);
  // Hidden until the animations are over, because a tap has no effect before then.
  _tapToCollect->SetActive(false);
  _titleText->SetText(ScriptLocalization::Code_WorldUnlockedUi::TitleFormat(model.WorldFinishedNumber));
  _currentHeroImage->SetPicture(_needs->Resources.GetHero(model.CurrentPlayedHero).Sprite());
  ShowUnlockedSymbols(model);
  _rewardItemDisplays = _needs->RewardTiles.CreateRewardItems(rewards, *_rewardItemDisplaysArea, model.Boosts);

  co_await UnlessClosed(_fader->DisplayAsync(/*isForced=*/true));
  if (model.DidWin) co_await DisplayStarsProgress(model.StartStarsCount, model.EndStarsCount);
  co_await ShowBoosts(model.Boosts);

  _tapToCollect->SetActive(true);
  // A new source is made for each display, and its task ends when OnClickedClose completes it.
  co_await _tap.emplace().Task();
  co_await FlyRewards();
  _fader->Hide();
  // The symbol tiles go back to the pool, so that a later display starts with an empty list.
  DespawnAndClear(_current, *_pool).Forget();
}

void WorldUnlockedUi::OnClickedClose() {
  // The source is taken out before it is completed. A second tap, or one that comes too early,
  // finds nothing and does nothing, and the local copy keeps the source alive during the call.
  if (auto tap = std::exchange(_tap, std::nullopt)) tap->Complete();
}

void WorldUnlockedUi::ShowUnlockedSymbols(const WorldUnlockedModel& model) {
  std::vector<Ptr<const IBaseEntityAsset>> unlocked;
  if (model.DidWin && model.IsFirstTimeFinishingThisWorld) {
    // The world number counts from 1 and the lookup from 0, so world 3 is looked up as 2.
    const HeroWorldUnlockModel items =
        _needs->Unlocks.GetWorldUnlockModel(_needs->Heroes.SelectedHero().Value(), model.WorldFinishedNumber - 1);
    unlocked.assign(items.SymbolsUnlocked.begin(), items.SymbolsUnlocked.end());
    unlocked.insert(unlocked.end(), items.RelicsUnlocked.begin(), items.RelicsUnlocked.end());
  }
  // A lost run or a repeated world leaves the list empty, which hides this part.
  _hideWhenNoSymbolsUnlocked->SetActive(!unlocked.empty());
  ShowUnlockedEntities(std::move(unlocked), *_pool, _container, _current, _delayBetweenSymbolSpawn,
                       _delayBeforeSymbolSpawn, DestroyToken())
      .Forget();
}

// Joins the world's rewards, the meta resources and the piggy currency into one list. The last is
// added only above 0, so that no empty reward appears.
ClientRewards WorldUnlockedUi::RewardsOf(const WorldUnlockedModel& model) const {
  ClientRewards rewards = ToClientRewards(model.WorldCompletedRewards, _needs->Resources);
  for (const auto& [resource, amount] : model.MetaResourcesAwarded)
    rewards.push_back({ToClientRewardType(resource), amount});
  if (model.PiggyCurrencyReward > 0)
    rewards.push_back({ClientRewardType::PiggyBankCurrency, model.PiggyCurrencyReward});
  return Aggregate(rewards);
}

// Fills the bar hero by hero, with each section counted from the hero's own threshold. With
// thresholds 0, 10 and 25, going from 8 to 14 stars first fills 8 to 10 of 10 and marks the hero
// as reached. The bar then restarts for the next hero and fills 0 to 4 of 15.
Task<> WorldUnlockedUi::DisplayStarsProgress(std::int64_t current, std::int64_t end) {
  const std::vector<HeroesData::Model>& heroes = _needs->Heroes.OrderedVisualModels();
  auto hero = heroes.begin() + _needs->Heroes.HeroTypeToIndex(_needs->Heroes.GetHighestUnlockedHero());
  for (bool hasPaused = false;; ++hero) {
    _showOnHeroUnlocked->SetActive(false);
    const std::int64_t floor = (*hero)->LevelToUnlockIndex;
    // After the last hero there is no next threshold, so the rest is shown in one move without a
    // maximum.
    if (hero + 1 == heroes.end()) {
      _nextHeroImage->SetPicture(_upComingNextHeroSprite);
      co_return co_await ShowProgress(current - floor, end - floor, std::nullopt);
    }

    const std::int64_t ceiling = hero[1]->LevelToUnlockIndex;
    // If the stars are already past the threshold, the target is the end itself. With 12 stars, a
    // threshold of 10 and an end of 14, the bar stays full, and the loop ends after this round.
    const std::int64_t target = current >= ceiling ? end : std::min(end, ceiling);
    _nextHeroImage->SetPicture(hero[1]->HeroAsset.Sprite());
    SyncProgress(static_cast<float>(current - floor), ceiling - floor);
    if (current < target) {
      // The delay comes before the first fill only, so later sections follow without it.
      if (!std::exchange(hasPaused, true)) co_await Pause(_progressBarStartDelayTime);
      co_await ShowProgress(current - floor, target - floor, ceiling - floor);
      current = target;
    }
    if (target == ceiling) {
      _showOnHeroUnlocked->SetActive(true);
      co_await Pause(HeroReachedPause);
    }
    // The check comes after the hero's mark, so a run that ends exactly on a threshold still shows
    // it, and the mark stays visible.
    if (current == end) co_return;
  }
}

Task<> WorldUnlockedUi::ShowProgress(std::int64_t from, std::int64_t to, std::optional<std::int64_t> barMax) {
  return UnlessClosed(TweenValue(static_cast<float>(from), static_cast<float>(to), _progressBarTime,
                                 [this, barMax](float value) { SyncProgress(value, barMax); })
                          .SetTarget(*this)
                          .Wait());
}

void WorldUnlockedUi::SyncProgress(float value, std::optional<std::int64_t> barMax) const {
  // The tween passes fractions, and the cast cuts them off, so 3.7 is written as 3 while the bar
  // moves smoothly.
  const auto stars = static_cast<std::int64_t>(value);
  _heroProgressBar->SetValue(barMax ? std::clamp(value / static_cast<float>(*barMax), 0.0f, 1.0f) : 1);
  _progressBarText->SetText(barMax ? fmt::format("{}/{}", stars, *barMax) : std::to_string(stars));
}

Task<> WorldUnlockedUi::ShowBoosts(std::span<const RewardItemDisplay::BoosterModel> boosts) const {
  // Waits for the boost that was started last, or not at all if no tile has one.
  Task<> last = Task<>::CompletedTask();
  for (const Weak<RewardItemDisplay>& tile : _rewardItemDisplays) {
    // The type of the first reward stands for the whole tile, so a tile must have at least one.
    const ClientRewardType type = tile->RewardsData().front().ClientRewardType;
    if (std::ranges::find(boosts, type, &RewardItemDisplay::BoosterModel::RewardType) != boosts.end())
      last = tile->Show(tile->RewardsData(), {.ShowBoostEffect = true});
  }
  return UnlessClosed(last);
}

Task<> WorldUnlockedUi::FlyRewards() {
  const auto tiles = std::exchange(_rewardItemDisplays, {});
  // The tiles leave the window before it is hidden, or they would vanish with it. They keep their
  // place in the world, so they don't jump.
  for (const Weak<RewardItemDisplay>& tile : tiles) tile->GetNode().SetParent(GetNode(), Keep::WorldPlacement);
  _windowView->SetActive(false);

  Task<> last = Task<>::CompletedTask();
  for (const Weak<RewardItemDisplay>& tile : tiles) {
    last = tile->FlyAndDestroy();
    // Spaces the starts, so the flights overlap if one lasts longer than the pause.
    co_await Pause(_timeBetweenRewardsFlight);
  }
  co_await UnlessClosed(last);
}

}  // namespace client
