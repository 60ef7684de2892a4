#pragma once

#include "client/contracts/tutorial_types.h"
#include "client/ui/overlays/tutorial_bubble.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/template.h"

namespace client {

using TutorialBubbleControllerDictionary =
    platform::OrderedMap<TutorialStateType, platform::Template<TutorialBubbleController>>;

struct TutorialBubbleFactoryConfig {
  TutorialBubbleControllerDictionary TutorialBubbleControllerGameDictionary;
  TutorialBubbleControllerDictionary TutorialBubbleControllerOverlayDictionary;
  platform::Weak<platform::Node> GameHolder;
  platform::Weak<platform::Node> OverlayHolder;
};

// Creates the speech bubble for a step of the tutorial. If the step has a place inside the run, the bubble is created
// there, otherwise above it.
class TutorialBubbleControllerFactory {
 public:
  TutorialBubbleControllerFactory(TutorialBubbleFactoryConfig config, platform::Scope& scope)
      : _tutorialBubbleFactoryConfig(std::move(config)), _container(scope) {}

  // The bubble isn't active yet. Throws if the step has none.
  TutorialBubbleController& Create(TutorialStateType type) const;

 private:
  TutorialBubbleFactoryConfig _tutorialBubbleFactoryConfig;
  platform::Scope& _container;
};

}  // namespace client
