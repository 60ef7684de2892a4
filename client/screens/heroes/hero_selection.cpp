/*
 * Builds one page for each hero and ties the pages to the hero selected in the shared visual
 * context. A swipe or a tap on a page writes to that context, and its subscribers then move the
 * scroll, hand the hero to the play button and restyle the pages. Each page draws its own hero's
 * progress and loads the rewards of that hero's world. A request for the world's modifiers goes up
 * as an event, because the window for them belongs to the selection.
 */
#include "client/screens/heroes/hero_selection.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/asset_queries.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/heroes/play_button.h"
#include "client/screens/modifiers/world_modifiers.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/scroll/snap_scroll.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/library_button.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using engine::HeroType;

void HeroSelectionPageController::Describe(Description<HeroSelectionPageController>& type) {
  using This = HeroSelectionPageController;
  type.Members<&This::_heroSelectionPageAnimator, &This::_portrait, &This::_heroName, &This::_heroDescription,
               &This::_lockReasonText, &This::_worldIndex, &This::_bestStageText, &This::_bestStageBar,
               &This::_completedWorld, &This::_rewardsButtonArea, &This::_rewardsArea, &This::_rewardsHolder,
               &This::_showModifiersButton, &This::_heroRelicCount, &This::_libraryButtonController>()
      .Tagged(Operation::Of<&This::OnPageTapped>())
      .Tagged(Operation::Of<&This::OnRelicsTapped>())
      .Tagged(Operation::Of<&This::OnModifiersTapped>())
      .Tagged(Operation::Of<&This::ToggleRewards>());
}

// The hero and the world are stored first, as ShowHero and the subscriptions below read them. The
// subscriptions last until the page is destroyed, so a second call would add another set instead
// of replacing them.
void HeroSelectionPageController::SetData(HeroVisualModel& hero) {
  _hero = hero;
  _world = GetHeroWorld(_needs->Resources, hero);
  GetNode().SetName(hero.HeroAsset.FileStem());
  _portrait->SetPicture(hero.HeroAsset.Sprite());
  _lockReasonText->SetParams(hero.LevelToUnlockIndex + 1);
  _showModifiersButton->SetActive(!_world->Modifiers().empty());
  _libraryButtonController->SetHero(hero.Hero).Forget();
  ShowHero();
  TheLocalization().Localized.Add([this] { ShowHero(); }).AddTo(UntilDestroyed());
  // ShowHero has just set the state of this area, so it must run before. Once the last world is
  // completed the area is hidden, and no rewards are loaded.
  if (_rewardsButtonArea->IsActiveSelf()) SyncRewards().Forget();

  hero.RelicsCount()
      .Subscribe([this](std::int32_t count) { _heroRelicCount->SetParams(count, _hero->MaxRelicsCount()); })
      .AddTo(UntilDestroyed());
  _needs->ShownHero.VisualSelectedHero().Subscribe([this] { SyncFocus(); }).AddTo(UntilDestroyed());
}

void HeroSelectionPageController::SyncFocus() const {
  using enum HeroSelectionPageType;
  const bool isFocused = _needs->ShownHero.VisualSelectedHero().Value() == _hero->Hero;
  const bool isUnlocked = _hero->IsUnLocked().Visual().Value();
  _heroSelectionPageAnimator->SetState(isUnlocked ? (isFocused ? Focused : Unfocused)
                                                  : (isFocused ? LockedFocus : LockedNotFocus));
  // Runs at each change of the selected hero, so that opened rewards don't stay open after the
  // player has moved on.
  _rewardsArea->SetActive(false);
}

void HeroSelectionPageController::ShowHero() const {
  _heroName->SetText(_hero->HeroAsset.Name());
  _heroDescription->SetText(_hero->HeroAsset.Description());

  // An index from zero, like the world's below: three worlds give 2.
  const auto lastWorld = static_cast<std::int32_t>(_hero->HeroAsset.Data().WorldIds.size()) - 1;
  const std::int32_t world = _hero->LastUnlockedWorldIndex().Data().Value();
  const std::int32_t cleared = _hero->LastUnlockedStage().Data().Value().value_or(0);
  const std::int32_t stages = _world->Data().TargetStagesToComplete;

  _worldIndex->SetParams(std::min(world, lastWorld) + 1, _world->Name());
  // The text names the stage after the cleared ones, while the bar counts only the cleared ones.
  // With 4 of 10 cleared, the text gets 5 and 10 and the bar stands at 0.4. With all 10 cleared,
  // the cap keeps the text at 10 of 10.
  _bestStageText->SetParams(std::min(cleared + 1, stages), stages);
  _bestStageBar->SetValue(static_cast<float>(cleared) / static_cast<float>(stages));

  // Both conditions are needed: neither a cleared earlier world nor a last world still in progress
  // completes the hero.
  const bool isCompleted = world >= lastWorld && cleared >= stages;
  _completedWorld->SetActive(isCompleted);
  _rewardsButtonArea->SetActive(!isCompleted);
}

Task<> HeroSelectionPageController::SyncRewards() {
  const engine::ConcreteRewards rewards = co_await GetWorldFinishRewards(*_world, _needs->MetaBridge);
  // The page may have been destroyed while the rewards were awaited, and then its holder must not
  // be touched.
  if (!IsDestroyed())
    _needs->RewardTiles.CreateRewardItems(ToClientRewards(rewards, _needs->Resources), *_rewardsHolder);
}

void HeroSelectionPageController::OnPageTapped() {
  _rewardsArea->SetActive(false);
  _needs->ShownHero.ChangeToVisualHero(_hero->Hero);
}

void HeroSelectionPageController::OnRelicsTapped() {
  if (const Ptr<INavigationTab> relics = FindTab(_needs->Tabs, NavigationButtonType::Equipment))
    relics->Show().Forget();
}

void HeroSelectionPageController::OnModifiersTapped() { ModifiersRequested.SafeInvoke(*_world); }

void HeroesSelectionController::Describe(Description<HeroesSelectionController>& type) {
  type.Members<&HeroesSelectionController::_page, &HeroesSelectionController::_snapScrollController,
               &HeroesSelectionController::_previous, &HeroesSelectionController::_next,
               &HeroesSelectionController::_standardPlayButton, &HeroesSelectionController::_modifiersArea,
               &HeroesSelectionController::_modifiersContent>();
}

void HeroesSelectionController::Awake() {
  // The order of the pages must match HeroTypeToIndex and IndexToHeroType, since the subscriptions
  // below translate between hero and page by index alone.
  for (const HeroesData::Model& hero : _needs->Heroes.OrderedVisualModels()) AddPage(*hero);

  const auto& shown = _needs->ShownHero.VisualSelectedHero();
  // Jumps before the scroll is observed. Otherwise the scroll's starting page could be written to
  // the context and replace the hero selected there.
  _snapScrollController->JumpToPage(_needs->Heroes.HeroTypeToIndex(shown.Value()));
  shown.Subscribe([this](HeroType hero) { ShowHero(hero); }).AddTo(UntilDestroyed());
  _snapScrollController->CurrentPage()
      .Subscribe([this](int page) { _needs->ShownHero.ChangeToVisualHero(_needs->Heroes.IndexToHeroType(page)); })
      .AddTo(UntilDestroyed());
}

void HeroesSelectionController::AddPage(HeroVisualModel& hero) {
  HeroSelectionPageController& page = _page.Instantiate(_snapScrollController->GetNode());
  page.SetData(hero);
  page.ModifiersRequested
      .Add([this](const WorldAsset& world) {
        _modifiersArea->Show().Forget();
        _modifiersContent->Show(world.Modifiers());
      })
      .AddTo(UntilDestroyed());
  _snapScrollController->AddScrollItem(page.GetNode());
}

void HeroesSelectionController::ShowHero(HeroType hero) const {
  const std::int32_t page = _needs->Heroes.HeroTypeToIndex(hero);
  // Also runs when a swipe has caused the change. The page is then the one that the scroll has
  // just reported.
  _snapScrollController->SetPage(page);
  _previous->SetActive(page > 0);
  _next->SetActive(_needs->Heroes.HasNextHero(hero));
  _standardPlayButton->SetHero(hero);
}

}  // namespace client
