/*
 * Declares the controller of the unlock screen, the states its animator switches between and the
 * services it needs. Inject has to come before StartSequence, which plays the items through the
 * two Play methods, and these share PresentUntilTap and the scene references below.
 */
#pragma once

#include <string>

#include "client/contracts/screens/unlock_sequence.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/flights/fly_to_target.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/ui/states/state_animator.h"
#include "platform/scene/template.h"

namespace platform {
class Button;
}

namespace client {

namespace SceneConsts {
constexpr SceneName UnlockSequenceScreen = "UnlockSequenceScreen";
}

class AlreadyLocalizedVxText;
class DescriptionParser;
class EntityUIOptionController;

enum class SequenceType : std::int32_t { Symbols, Features };
// Lists the enumerators by hand, so a new step has to be added here too.
constexpr auto ValuesOf(SequenceType) { return platform::Enumeration<SequenceType::Symbols, SequenceType::Features>; }

class UnlockSequenceStepStateAnimator final : public StateAnimator<SequenceType> {};

// The component on the scene's root node.
class UnlockEntitiesAndFeaturesSequenceController final : public SceneController {
 public:
  // Holds references and owns nothing; what they refer to must outlive the controller.
  struct Needs {
    const VarnholdResourceProvider& Resources;
    DescriptionParser& Descriptions;
    const TargetableProviderHolder& Targets;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // If something can't be shown, it is reported and skipped.
  platform::Task<> StartSequence(UnlockEntitiesAndFeaturesSequenceModel model);

  static void Describe(platform::Description<UnlockEntitiesAndFeaturesSequenceController>& type);

 private:
  platform::Task<> PlaySymbol(platform::Guid symbolId);
  // The icon flies to the place where the player will find the feature.
  platform::Task<> PlayFeature(UnlockFeaturesType feature);
  // The strings are taken by value, since a coroutine may outlive the caller's temporaries.
  platform::Task<> PresentUntilTap(SequenceType step, std::string name, std::string description);

  platform::Weak<UnlockSequenceStepStateAnimator> _stepStateAnimator;
  platform::Weak<platform::Animator> _entrance;
  platform::Weak<EntityUIOptionController> _symbolTile;
  platform::Weak<platform::Node> _unlockFeatureStartingPosition;
  // Copied anew for a feature under _unlockFeatureStartingPosition, and the copy is destroyed once
  // its flight is over.
  platform::Template<GenericFlyToTargetable> _featureIcon;
  // Looked up before the feature is presented, so one without an entry here can't be shown
  // properly.
  platform::OrderedMap<UnlockFeaturesType, std::string> _unlockFeatureTypeToIcons;
  platform::Weak<AlreadyLocalizedVxText> _name;
  platform::Weak<AlreadyLocalizedVxText> _description;
  platform::Weak<platform::Button> _continueButton;

  platform::Late<Needs> _needs;
};

}  // namespace client
