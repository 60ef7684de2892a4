// The heroes' tab. It opens with the hero of the open run. Looking at other heroes changes nothing until the player
// starts a run with one of them.
#pragma once

#include "client/contracts/screens/hero_center.h"
#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/scenes/scene_controller.h"

namespace platform {
class Animator;
}

namespace client {

class HeroesVisualContext;
class HeroPageController;
class NavigationBarReturnBackHandler;
class TopBarRequestsQueueController;
struct ReturnBackButtonModel;

class HeroCenterTab final : public INavigationTab {
 public:
  explicit HeroCenterTab(ScenesController& scenes) : _scenes(scenes) {}

  NavigationButtonType Type() const override { return NavigationButtonType::HeroCenter; }
  SceneName Scene() const override { return SceneConsts::HeroCenter; }
  platform::Task<> Show() override;

 private:
  ScenesController& _scenes;
};

class HeroCenterInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;
};

class HeroCenterController final : public SceneController {
 public:
  void Inject(TopBarRequestsQueueController& topBar, NavigationBarReturnBackHandler& returnBack,
              const HeroesVisualContext& heroesVisualContext, ScenesController& scenes);

  void Open(HeroCenterModel model);
  // Shows the page of the hero in the middle. The navigation bar's button leads back. So far no button opens this page.
  void ShowHeroPage();

  static void Describe(platform::Description<HeroCenterController>& type);

 private:
  void ShowHeroSelections();
  void RequestReturnBack(ReturnBackButtonModel button);
  platform::Task<> Close();

  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<NavigationBarReturnBackHandler> _returnBack;
  platform::Ptr<const HeroesVisualContext> _heroesVisualContext;
  platform::Ptr<ScenesController> _scenes;

  platform::Weak<platform::Node> _heroSelection;
  platform::Weak<HeroPageController> _heroPage;
  platform::Weak<platform::Animator> _heroCenterSceneAnimator;

  HeroCenterModel _model;
  platform::DisposalList _returnBackButtonDisposable;
};

}  // namespace client
