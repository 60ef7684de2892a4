// Where a victory leads: the hero's next world, or after the last one another hero who has worlds to cross.
#pragma once

#include "platform/scene/component.h"

namespace client {

class VxTextTemplate;
class WorldScenery;
struct RunEndedModel;

class WayOnward final : public platform::Component {
 public:
  void Show(const RunEndedModel& run) const;

  static void Describe(platform::Description<WayOnward>& type);

 private:
  platform::Weak<platform::Node> _nextWorld;
  platform::Weak<WorldScenery> _scenery;
  platform::Weak<VxTextTemplate> _nextWorldText;
  platform::Weak<platform::Node> _newSatchel;
  platform::Weak<VxTextTemplate> _farewellText;
  platform::Weak<VxTextTemplate> _nextHeroText;
};

}  // namespace client
