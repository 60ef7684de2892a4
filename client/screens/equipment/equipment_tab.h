// The relics' tab, except for its list. It opens with the selected hero's relics. For the tutorial's lesson it opens
// with those of all heroes.
#pragma once

#include "client/state/equipment/relic_slots.h"
#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/scenes/scene_controller.h"
#include "platform/scene/scenes.h"

namespace client {

class EquipmentAcknowledgedContext;
class HeroesVisualContext;
class NextSlotBanner;
class ScenesController;
class TopBarRequestsQueueController;
class TutorialGlobalData;
class VxTextTemplate;

// Entry of the navigation bar that leads to the equipment scene. It holds no state besides its
// needs.
class EquipmentTab final : public INavigationTab {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  explicit EquipmentTab(const Needs& needs) : _needs(needs) {}

  NavigationButtonType Type() const override { return NavigationButtonType::Equipment; }
  SceneName Scene() const override { return SceneConsts::Equipment; }
  platform::Task<> Show() override;

 private:
  const Needs _needs;
};

// Must run before the window controller is injected, as that needs the `HeroesVisualContext`
// installed here.
class EquipmentInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;
};

// Reacts to the shown hero, but leaves the relics themselves to `EquipmentItemsWindow`, which
// watches the same context.
class EquipmentTabWindowController final : public SceneController {
 public:
  struct Needs {
    // Not const, since `Inject` may clear the hero in it.
    HeroesVisualContext& ShownHero;
    const HeroesData& Heroes;
    EquipmentAcknowledgedContext& Acknowledged;
    TopBarRequestsQueueController& TopBar;
    ScenesController& Scenes;
    const TutorialGlobalData& Tutorial;
  };
  void Inject(const Needs& needs);

  static void Describe(platform::Description<EquipmentTabWindowController>& type);

 private:
  void Start() override;
  // Accepts an empty key, which stands for the page without a hero.
  void SyncFocusedHero(HeroKey hero) const;
  void OpenShop();

  platform::Weak<NextSlotBanner> _nextSlot;
  platform::Weak<platform::Node> _lockedArea;
  // Written only while `_lockedArea` is shown.
  platform::Weak<VxTextTemplate> _unlockHeroAtLevelText;

  // Filled by `Inject`, so nothing may read it before then.
  platform::Late<Needs> _needs;
};

}  // namespace client
