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
  struct Needs {
    ScenesController& Scenes;
  };
  explicit HeroCenterTab(const Needs& needs) : _needs(needs) {}

  NavigationButtonType Type() const override { return NavigationButtonType::HeroCenter; }
  SceneName Scene() const override { return SceneConsts::HeroCenter; }
  platform::Task<> Show() override;

 private:
  const Needs _needs;
};

class HeroCenterInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;
};

class HeroCenterController final : public SceneController {
 public:
  struct Needs {
    TopBarRequestsQueueController& TopBar;
    NavigationBarReturnBackHandler& NavigationBar;
    const HeroesVisualContext& ShownHero;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Open(HeroCenterModel model);
  // Shows the page of the hero in the middle. The navigation bar's button leads back. So far no button opens this page.
  void ShowHeroPage();

  static void Describe(platform::Description<HeroCenterController>& type);

 private:
  void ShowHeroSelections();
  void RequestReturnBack(ReturnBackButtonModel button);
  platform::Task<> Close();

  platform::Late<Needs> _needs;

  platform::Weak<platform::Node> _heroSelection;
  platform::Weak<HeroPageController> _heroPage;
  platform::Weak<platform::Animator> _heroCenterSceneAnimator;

  HeroCenterModel _model;
  platform::DisposalList _returnBackButtonDisposable;
};

}  // namespace client
