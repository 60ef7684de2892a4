// One thing that a new level or a finished world has opened: its picture, its name, and what it does. The screens that
// tell of it each give these a place of their own.
#pragma once

#include <string>

#include "client/contracts/screens/unlock_sequence.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/flights/fly_to_target.h"
#include "client/ui/states/state_animator.h"
#include "platform/scene/template.h"

namespace client {

class AlreadyLocalizedVxText;
class DescriptionParser;
class EntityUIOptionController;

enum class SequenceType : std::int32_t { Symbols, Features };
constexpr auto ValuesOf(SequenceType) { return platform::Enumeration<SequenceType::Symbols, SequenceType::Features>; }

class UnlockSequenceStepStateAnimator final : public StateAnimator<SequenceType> {};

class UnlockDisplay final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, DescriptionParser& descriptions,
              const TargetableProviderHolder& targetableProvider);

  platform::Task<> Show(Unlock unlock);
  // A feature's icon goes where the feature is found from now on, and is gone. A symbol stays as it is.
  platform::Task<> FlyToItsPlace();

  static void Describe(platform::Description<UnlockDisplay>& type);

 private:
  platform::Task<> ShowSymbol(platform::Guid symbolId);
  void ShowFeature(UnlockFeaturesType feature);

  platform::Weak<UnlockSequenceStepStateAnimator> _stepStateAnimator;
  platform::Weak<EntityUIOptionController> _symbolTile;
  platform::Weak<platform::Node> _unlockFeatureStartingPosition;
  platform::Template<GenericFlyToTargetable> _featureIcon;
  platform::OrderedMap<UnlockFeaturesType, std::string> _unlockFeatureTypeToIcons;
  platform::Weak<AlreadyLocalizedVxText> _name;
  platform::Weak<AlreadyLocalizedVxText> _description;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<DescriptionParser> _descriptions;
  platform::Ptr<const TargetableProviderHolder> _targetableProvider;
  platform::Weak<GenericFlyToTargetable> _shownIcon;
  TargetableType _place = {};
};

}  // namespace client
