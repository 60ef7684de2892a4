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

platform::Task<> EquipmentTab::Show() { co_await _scenes.Show(SceneConsts::Equipment); }

void EquipmentInstaller::InstallBindings(platform::Scope& scope) {
  HeroesVisualContext::CreateAndInstall(
      scope, {.InitialHero = scope.Get<HeroesData>().SelectedHero().Value(), .IsNullable = true});
}

void EquipmentTabWindowController::Inject(HeroesVisualContext& heroesVisualContext, const HeroesData& heroesData,
                                          EquipmentAcknowledgedContext& acknowledged,
                                          TopBarRequestsQueueController& topBar, ScenesController& scenes,
                                          const TutorialGlobalData& tutorial) {
  _heroesVisualContext = heroesVisualContext;
  _heroesData = heroesData;
  _acknowledged = acknowledged;
  _topBar = topBar;
  _scenes = scenes;
  if (tutorial.TutorialFreePermaItem) heroesVisualContext.ChangeToVisualHero({});
}

void EquipmentTabWindowController::Start() {
  using enum TopBarItemType;
  _topBar->ShowPlayerLevelWithProgressBar(*this, {PlayerLevel, Gem, Coins}, SettingsIcon::Shown, /*isInTutorial=*/false)
      .AddTo(UntilDestroyed());
  _acknowledged->AcknowledgedSeenAllEquipment();
  _nextSlot->ShopClicked().Subscribe([this] { OpenShop(); }).AddTo(UntilDestroyed());
  _heroesVisualContext->NullableVisualSelectedHero()
      .Subscribe([this](HeroKey hero) { SyncFocusedHero(hero); })
      .AddTo(UntilDestroyed());
}

void EquipmentTabWindowController::SyncFocusedHero(HeroKey hero) const {
  _nextSlot->Show(hero).Forget();
  const HeroesData::Model model = hero ? _heroesData->HeroVisualModels().At(*hero) : nullptr;
  const bool isLocked = model && !model->IsUnLocked().Visual().Value();
  _lockedArea->SetActive(isLocked);
  if (isLocked) ShowWhenHeroJoins(*_unlockHeroAtLevelText, *model);
}

void EquipmentTabWindowController::OpenShop() {
  ShowShopAndCloseNavBarScenes(*_scenes, AnalyticsOffersExposureSourceType::PermaItemsTab, ShopSectionType::Chests)
      .Forget();
}

void EquipmentTabWindowController::Describe(platform::Description<EquipmentTabWindowController>& type) {
  using Self = EquipmentTabWindowController;
  type.Base<SceneController>().Members<&Self::_nextSlot, &Self::_lockedArea, &Self::_unlockHeroAtLevelText>().Tagged(
      platform::Operation::Of<&Self::OpenShop>());
}

}  // namespace client
