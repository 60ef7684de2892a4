/*
 * Fills the scope of the tutorial's scene and decides which runs get the tutorial's own services.
 * The installer takes its described fields and the lessons found below its node, and registers the
 * config, the managers and two factories made from them. The scene controller gives access to the
 * manager and answers, for one GameDTO, whether extra bindings apply.
 */
#include "client/tutorial/tutorial_scene.h"

#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/bars/return_back.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/tutorial/lessons/feature_controller.h"
#include "client/tutorial/overrides/module.h"
#include "client/tutorial/tutorial_manager.h"
#include "client/ui/descriptions/description_text.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/foundations/analytics.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void TutorialInstaller::Describe(Description<TutorialInstaller>& type) {
  using Self = TutorialInstaller;
  type.Members<&Self::_tutorialConfig, &Self::_tutorialBubbleControllerGameHolder,
               &Self::_tutorialBubbleControllerOverlayHolder, &Self::_tutorialFingerOnSpinPrefab,
               &Self::_tutorialBubbleControllersGameDictionary, &Self::_tutorialBubbleControllersOverlayDictionary>();
}

void TutorialInstaller::InstallBindings(Scope& scope) {
  scope.RegisterValue(_tutorialConfig);
  scope.Register<TutorialManager>();
  scope.Register<TutorialFeatureStateAnalyticsManager>();
  // Inactive nodes are searched too, because a lesson whose node is switched off at this moment
  // would otherwise be missing from the scope.
  for (const auto lesson : GetNode().GetAllInChildren<TutorialFeatureStateController>(Inactive::Include)) {
    scope.AppendInstance(*lesson);
  }
  // The game holder goes to this factory and to the finger's factory below, so a change to that
  // node affects both.
  scope.RegisterValue(TutorialBubbleControllerFactory(
      {_tutorialBubbleControllersGameDictionary, _tutorialBubbleControllersOverlayDictionary,
       _tutorialBubbleControllerGameHolder, _tutorialBubbleControllerOverlayHolder},
      scope));
  scope.RegisterValue(TutorialFingerOnSpinFactory{_tutorialFingerOnSpinPrefab, _tutorialBubbleControllerGameHolder});
}

void TutorialSceneController::Describe(Description<TutorialSceneController>& type) { type.Base<SceneController>(); }

// Null bindings mean that the run keeps its own services. The test is a static one of
// TutorialManagerWorld2 and needs only the resources and the GameDTO, so no world manager has to
// exist yet.
Bindings TutorialSceneController::GetTutorialLateExtraBindingsForGame(const engine::GameDTO& gameDto) const {
  if (!TutorialManagerWorld2::ShouldRunTutorialWorld(_needs->Resources, gameDto)) return nullptr;
  return TutorialWorld2Overrides;
}

}  // namespace client
