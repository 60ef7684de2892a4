#include "client/ui/overlays/tutorial_bubble_factory.h"

#include <fmt/format.h>

#include "platform/container/scope.h"

namespace client {

TutorialBubbleController& TutorialBubbleControllerFactory::Create(TutorialStateType type) const {
  const TutorialBubbleFactoryConfig& config = _tutorialBubbleFactoryConfig;
  if (const auto* const bubble = config.TutorialBubbleControllerGameDictionary.Find(type)) {
    return bubble->Instantiate(*config.GameHolder, _container);
  }
  if (const auto* const bubble = config.TutorialBubbleControllerOverlayDictionary.Find(type)) {
    return bubble->Instantiate(*config.OverlayHolder, _container);
  }
  throw platform::Exception(fmt::format(
      "TutorialBubbleControllerFactory: TutorialBubbleController for type {0} not found", platform::ToString(type)));
}

}  // namespace client
