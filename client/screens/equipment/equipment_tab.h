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

class EquipmentTab final : public INavigationTab {
 public:
  explicit EquipmentTab(ScenesController& scenes) : _scenes(scenes) {}

  NavigationButtonType Type() const override { return NavigationButtonType::Equipment; }
  SceneName Scene() const override { return SceneConsts::Equipment; }
  platform::Task<> Show() override;

 private:
  ScenesController& _scenes;
};

class EquipmentInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;
};

class EquipmentTabWindowController final : public SceneController {
 public:
  void Inject(HeroesVisualContext& heroesVisualContext, const HeroesData& heroesData,
              EquipmentAcknowledgedContext& acknowledged, TopBarRequestsQueueController& topBar,
              ScenesController& scenes, const TutorialGlobalData& tutorial);

  static void Describe(platform::Description<EquipmentTabWindowController>& type);

 private:
  void Start() override;
  void SyncFocusedHero(HeroKey hero) const;
  void OpenShop();

  platform::Weak<NextSlotBanner> _nextSlot;
  platform::Weak<platform::Node> _lockedArea;
  platform::Weak<VxTextTemplate> _unlockHeroAtLevelText;

  platform::Ptr<HeroesVisualContext> _heroesVisualContext;
  platform::Ptr<const HeroesData> _heroesData;
  platform::Ptr<EquipmentAcknowledgedContext> _acknowledged;
  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<ScenesController> _scenes;
};

}  // namespace client
