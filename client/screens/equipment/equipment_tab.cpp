/*
 * Runs the relics' scene apart from its list. The installer puts a hero context into the scene's
 * scope, starting with the selected hero, and the window controller follows that context. Each
 * change of the shown hero updates the banner for the next slot and the area that covers a locked
 * hero. The banner's shop button leaves for the chests.
 */
#include "client/screens/equipment/equipment_tab.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/shop.h"
#include "client/screens/item_info/next_slot_banner.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/equipment/equipment_context.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/ui/heroes/locked_hero.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"

namespace client {

platform::Task<> EquipmentTab::Show() { co_await _needs.Scenes.Show(SceneConsts::Equipment); }

void EquipmentInstaller::InstallBindings(platform::Scope& scope) {
  // `IsNullable` lets the context hold no hero at all, which the tutorial's lesson relies on.
  HeroesVisualContext::CreateAndInstall(
      scope, {.InitialHero = scope.Get<HeroesData>().SelectedHero().Value(), .IsNullable = true});
}

void EquipmentTabWindowController::Inject(const Needs& needs) {
  _needs = needs;
  // Clears the hero here and not in `Start`, so the subscriptions made there never see the
  // selected hero first.
  if (_needs->Tutorial.TutorialFreePermaItem) _needs->ShownHero.ChangeToVisualHero({});
}

void EquipmentTabWindowController::Start() {
  using enum TopBarItemType;
  _needs->TopBar
      .ShowPlayerLevelWithProgressBar(*this, {PlayerLevel, Gem, Coins}, SettingsIcon::Shown, /*isInTutorial=*/false)
      .AddTo(UntilDestroyed());
  _needs->Acknowledged.AcknowledgedSeenAllEquipment();
  _nextSlot->ShopClicked().Subscribe([this] { OpenShop(); }).AddTo(UntilDestroyed());
  _needs->ShownHero.NullableVisualSelectedHero()
      .Subscribe([this](HeroKey hero) { SyncFocusedHero(hero); })
      .AddTo(UntilDestroyed());
}

void EquipmentTabWindowController::SyncFocusedHero(HeroKey hero) const {
  _nextSlot->Show(hero).Forget();
  // Without a hero there is no model, so `isLocked` is false and the locked area is hidden.
  const HeroesData::Model model = hero ? _needs->Heroes.HeroVisualModels().At(*hero) : nullptr;
  const bool isLocked = model && !model->IsUnLocked().Visual().Value();
  _lockedArea->SetActive(isLocked);
  // `isLocked` implies a model, which is why it can be dereferenced here. For an unlocked hero the
  // old text stays, unseen in the hidden area.
  if (isLocked) ShowWhenHeroJoins(*_unlockHeroAtLevelText, *model);
}

void EquipmentTabWindowController::OpenShop() {
  ShowShopAndCloseNavBarScenes(_needs->Scenes, AnalyticsOffersExposureSourceType::PermaItemsTab,
                               ShopSectionType::Chests)
      .Forget();
}

void EquipmentTabWindowController::Describe(platform::Description<EquipmentTabWindowController>& type) {
  using Self = EquipmentTabWindowController;
  type.Base<SceneController>().Members<&Self::_nextSlot, &Self::_lockedArea, &Self::_unlockHeroAtLevelText>().Tagged(
      platform::Operation::Of<&Self::OpenShop>());
}

}  // namespace client
