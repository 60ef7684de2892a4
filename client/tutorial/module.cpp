/*
 * Makes the tutorial's types known to the platform and puts its scenes controller in place. One
 * callback lists the component types and the comparison conditions, and the other works on the
 * global scope, where a request for ScenesController then leads to TutorialScenesController.
 * Neither runs when the constant is built; both wait until the holder of the module calls them.
 */
#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/hooks/spotlight.h"
#include "client/tutorial/hooks/tutorial_item.h"
#include "client/tutorial/lessons/perma_items.h"
#include "client/tutorial/lessons/run_lessons.h"
#include "client/tutorial/lessons/shop_lessons.h"
#include "client/tutorial/lessons/steps.h"
#include "client/tutorial/tutorial_manager.h"
#include "client/tutorial/tutorial_scene.h"
#include "client/ui/scenes/loading_screen.h"
#include "engine/model/context/context_providers.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;

// A const at namespace scope is private to its source file in C++, so `extern` is needed here to
// let other files link to it.
extern const Module TutorialModule = {
    .RegisterTypes{[] {
      RegisterComponents<TutorialInstaller, TutorialSceneController>();

      // hooks/
      RegisterComponents<TutorialItemEnabler, TutorialComponentsEnabler, TutorialScrollingDisabler, TutorialItemLink,
                         TutorialItemHighlight, TutorialButtonClicked, TutorialStateAnimator, TutorialSpotlight,
                         TutorialFinger, TutorialHeroPageController>();

      // lessons/
      RegisterComponents<TutorialChestFeatureStateController, TutorialPermaItemsFeatureStateController,
                         TutorialSpinMultiplierFeatureStateController, TutorialBoosterPackFeatureStateController,
                         TutorialRVGiftFeatureStateController>();
      // The conditions aren't registered as components but as plain types. The call is qualified
      // because the using-declaration above covers only RegisterComponents. A new condition
      // belongs in this list, a new scene component in one of those above.
      platform::RegisterTypes<TutorialEvolveStateTypeComparisonCondition, TutorialPermaItemStateTypeComparisonCondition,
                              TutorialSpinMultiplierFeatureStateTypeComparisonCondition,
                              TutorialBoosterPackStateTypeComparisonCondition,
                              TutorialRVGiftStateTypeComparisonCondition>();
    }},
    .InstallGlobal{[](platform::Scope& global) { global.Register<ScenesController, TutorialScenesController>(); }},
};

}  // namespace client
