/*
 * Registers the component types of the hero screens and places their services in two scopes. The
 * navigation tab is appended to the global scope. The play button's models and requests belong to
 * the scope of a run, because the models depend on how far that run has come.
 */
#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/screens/heroes/hero_center.h"
#include "client/screens/heroes/hero_page.h"
#include "client/screens/heroes/hero_selection.h"
#include "client/screens/heroes/play_requests.h"
#include "client/state/heroes/heroes_data.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensHeroesModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<HeroCenterInstaller, HeroCenterController, HeroesSelectionController,
                                   HeroSelectionPageController, HeroSelectionPageAnimator, HeroPageController,
                                   PlayButtonController, HeroPlayButtonOptionAnimatorState, StartNewGameConfirmation>();
    }},
    .InstallGlobal{[](platform::Scope& global) { global.Append<INavigationTab, HeroCenterTab>(); }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<PlayButtonModelFactory>();
      run.Register<HeroPlayRequests>();
    }},
};

}  // namespace client
