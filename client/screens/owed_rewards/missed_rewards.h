// Lists what the quests of a past day have left uncollected, and flies it to its counters on closing. It credits
// nothing, and no flow of the game opens it.
#pragma once

#include "client/integration/rewards/client_rewards.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace client {

class RewardItemDisplayPrefabsProvider;

platform::Task<> ShowNeededToBeClaimedScene(ScenesController& scenes, ClientRewards rewards);

class MissedRewardsPopup final : public ChoicePopup {
 public:
  void Inject(const RewardItemDisplayPrefabsProvider& tileProvider) { _tileProvider = tileProvider; }

  platform::Task<> Converse(ClientRewards rewards);

  static void Describe(platform::Description<MissedRewardsPopup>& type);

 private:
  platform::Weak<platform::Node> _rewardsContainer;
  platform::Template<> _place;  // it stays when its tile flies, so that the scroll keeps its size
  platform::Ptr<const RewardItemDisplayPrefabsProvider> _tileProvider;
};

}  // namespace client
