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

// Makes the bubble of a step of the tutorial, inside the game if there is one for that, or else over it.
class TutorialBubbleControllerFactory {
 public:
  TutorialBubbleControllerFactory(TutorialBubbleFactoryConfig config, platform::Scope& scope)
      : _tutorialBubbleFactoryConfig(std::move(config)), _container(scope) {}

  // Not yet activated. Throws for a step that has none.
  TutorialBubbleController& Create(TutorialStateType type) const;

 private:
  TutorialBubbleFactoryConfig _tutorialBubbleFactoryConfig;
  platform::Scope& _container;
};

}  // namespace client
