// The player's new level on the page of the stage that has brought it, in place of the route.
#pragma once

#include <vector>

#include "platform/scene/component.h"

namespace client {

class RewardItemDisplay;
class VxTextTemplate;
struct HeroLevelUpProgressModel;

class NewLevel final : public platform::Component {
 public:
  // Whether it has room for all. A level that opens something needs a page of its own.
  bool TryShow(const HeroLevelUpProgressModel& levelUps) const;

  static void Describe(platform::Description<NewLevel>& type);

 private:
  platform::Weak<VxTextTemplate> _reached;  // takes the level
  std::vector<platform::Weak<RewardItemDisplay>> _rewards;
};

}  // namespace client
