/*
 * Keeps a row of tabs and the selected hero in step, in both directions. OnEnable builds the tabs,
 * goes to the selected hero and then subscribes: a change of the hero moves the row, while a new
 * page or a clicked tab changes the hero. An index in _tabs is also a page number, so AddHero has
 * to extend both in the same order.
 */
#include "client/ui/heroes/hero_tabs.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/ui/scroll/snap_scroll.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using engine::HeroType;

void HeroTabScrollerItemView::Describe(Description<HeroTabScrollerItemView>& type) {
  type.Members<&HeroTabScrollerItemView::_image, &HeroTabScrollerItemView::_name, &HeroTabScrollerItemView::_nameLocked,
               &HeroTabScrollerItemView::_lockedArea, &HeroTabScrollerItemView::_focusedArea>();
}

void HeroTabScrollerItemView::SetData(Ptr<HeroVisualModel> hero, bool showHeroName) const {
  // The tab without a hero counts as unlocked, so it has neither the lock nor the grey name.
  const bool isUnlocked = !hero || hero->IsUnLocked().Data().Value();
  if (hero) _image->SetPicture(hero->HeroAsset.Sprite());
  _image->SetTint(isUnlocked ? "" : "locked");
  _lockedArea->SetActive(!isUnlocked);
  _name->SetText(hero ? hero->HeroAsset.Name() : HeroVisualModel::GenericHeroName());
  _name->GetNode().SetActive(showHeroName && isUnlocked);
  _nameLocked->SetActive(showHeroName && !isUnlocked);
}

void HeroTabScrollerController::Describe(Description<HeroTabScrollerController>& type) {
  type.Members<&HeroTabScrollerController::_snapScrollController, &HeroTabScrollerController::_tab,
               &HeroTabScrollerController::_addGenericOption, &HeroTabScrollerController::_showOnlyUnlock,
               &HeroTabScrollerController::_showHeroName>();
}

void HeroTabScrollerController::Inject(const Needs& needs) {
  _needs = needs;
  // Both directions matter: the generic tab selects no hero, which the context must allow, and a
  // context that allows it needs a tab to show it. A mismatch is only logged.
  if (_addGenericOption != _needs->ShownHero.IsNullable()) {
    CrashlyticsBridge::LogException("Trying to initialize HeroesVisualContext without binding it");
  }
}

const ReadOnlyReactiveProperty<bool>& HeroTabScrollerController::IsScrolling() const {
  return _snapScrollController->IsScrolling();
}

void HeroTabScrollerController::OnEnable() {
  _tabs.clear();
  _snapScrollController->ClearPages();
  if (_addGenericOption) AddHero(nullptr);
  for (const HeroesData::Model& hero : _needs->Heroes.OrderedVisualModels()) {
    if (!_showOnlyUnlock) {
      AddHero(hero);
    } else {
      // If the second of three heroes is still locked, the row is first, third, and later second.
      // So pages needn't follow the order of the models.
      WhenTrue(hero->IsUnLocked().Visual(), [this, hero] { AddHero(hero); }).AddTo(UntilDisabled());
    }
  }

  const auto& shown = _needs->ShownHero.NullableVisualSelectedHero();
  // Needs the finished tabs, because it searches them, and comes before the subscription to pages,
  // so that this jump isn't taken for a choice by the player.
  SetViewToHero(shown.Value(), /*atOnce=*/true);
  shown.Skip(1).Subscribe([this](std::optional<HeroType> hero) { SetViewToHero(hero, false); }).AddTo(UntilDisabled());
  _snapScrollController->CurrentPage()
      .Skip(1)
      .Subscribe([this](int page) { _needs->ShownHero.ChangeToVisualHero(_tabs.at(page).Hero); })
      .AddTo(UntilDisabled());
}

void HeroTabScrollerController::AddHero(Ptr<HeroVisualModel> hero) {
  const auto type = hero ? std::optional(hero->Hero) : std::nullopt;
  HeroTabScrollerItemView& view = _tab.Instantiate(_snapScrollController->GetNode());
  view.SetData(hero, _showHeroName);
  // The name is set as finished text, so it has to be set again when the language changes.
  TheLocalization().Localized.Add([this, &view, hero] { view.SetData(hero, _showHeroName); }).AddTo(UntilDisabled());
  view.SetFocused(false);
  view.GetNode()
      .Get<Button>()
      ->Clicked.Add([this, type] { _needs->ShownHero.ChangeToVisualHero(type); })
      .AddTo(UntilDisabled());
  _snapScrollController->AddScrollItem(view.GetNode());
  _tabs.push_back({type, view});
}

void HeroTabScrollerController::SetViewToHero(std::optional<HeroType> hero, bool atOnce) const {
  // Doesn't stop at the match, because the other tabs have to lose their focus. If no tab matches,
  // none is focused and the row stays where it is. An absent hero matches the generic tab, since
  // two empty optionals are equal.
  for (int page = 0; page < std::ssize(_tabs); ++page) {
    const bool isIt = _tabs[page].Hero == hero;
    _tabs[page].View->SetFocused(isIt);
    if (isIt) atOnce ? _snapScrollController->JumpToPage(page) : _snapScrollController->SetPage(page);
  }
}

}  // namespace client
