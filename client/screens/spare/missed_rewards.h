// Shows uncollected rewards from the quests of a past day. They fly to their counters when the popup closes, but
// nothing is paid here. So far the game never opens it.
#pragma once

#include "client/integration/rewards/client_rewards.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace client {

class RewardItemDisplayPrefabsProvider;

platform::Task<> ShowNeededToBeClaimedScene(ScenesController& scenes, ClientRewards rewards);

class MissedRewardsPopup final : public ChoicePopup {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> Converse(ClientRewards rewards);

  static void Describe(platform::Description<MissedRewardsPopup>& type);

 private:
  platform::Weak<platform::Node> _rewardsContainer;
  platform::Template<> _place;  // stays when its tile flies away, so that the list keeps its size
  platform::Late<Needs> _needs;
};

}  // namespace client
