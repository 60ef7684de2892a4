#pragma once

#include "client/contracts/screens/unlock_sequence.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/scenes/scene_controller.h"

namespace platform {
class Animator;
class Button;
}  // namespace platform

namespace client {

namespace SceneConsts {
constexpr SceneName UnlockSequenceScreen = "UnlockSequenceScreen";
}

class FeaturePages;
class UnlockDisplay;

// The root of its scene.
class UnlockEntitiesAndFeaturesSequenceController final : public SceneController {
 public:
  void Inject(const FeaturePages& pages) { _pages = pages; }
  // Returns what the player wants to see now. What cannot be shown is reported and passed over.
  platform::Task<std::optional<UnlockFeaturesType>> StartSequence(UnlockEntitiesAndFeaturesSequenceModel model);

  const FeaturePages& Pages() const { return *_pages; }

  static void Describe(platform::Description<UnlockEntitiesAndFeaturesSequenceController>& type);

 private:
  platform::Task<> Present(Unlock unlock);

  platform::Weak<UnlockDisplay> _display;
  platform::Weak<platform::Animator> _entrance;
  platform::Weak<platform::Button> _continueButton;
  platform::Weak<platform::Button> _visitButton;  // of a feature

  platform::Ptr<const FeaturePages> _pages;
  std::optional<UnlockFeaturesType> _wanted;
};

}  // namespace client
