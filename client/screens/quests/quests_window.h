// The player's quests, their track of rewards and the streak, and one button that claims everything. It updates itself,
// and is empty if there are no quests. A claim that has begun is completed even if the window closes. Screens contain
// it with `use: quests/page`, together with `use: quests/overlays`, which must cover the screen.
#pragma once

#include "client/screens/quests/quest_row.h"
#include "client/screens/quests/reward_track.h"
#include "client/screens/quests/streak.h"
#include "client/ui/rewards/rewards_summary_window.h"

namespace platform {
class Animator;
}

namespace client {

class EarnedPrizes;
class QuestsContentController;

class QuestsWindow final : public platform::Component {
 public:
  struct Needs {
    const QuestsContentController& Quests;
    IMetaEngineBridge& MetaBridge;
    const EarnedPrizes& Prizes;
    const VarnholdResourceProvider& Resources;
    engine::GameContextProvider& Contexts;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<QuestsWindow>& type);

 private:
  void Start() override;
  void SyncQuestPage(const engine::QuestsDTO& quests);
  void SetQuests(const engine::QuestsDTO& quests);
  ClientRewards StreakRewards() const;
  platform::Task<> RenewQuests();
  platform::Task<> ClaimAllQuestsButtonOnClick();

  platform::Template<QuestItemView> _rowTemplate;
  platform::Weak<platform::Node> _dailyQuestsContainer;
  platform::Weak<platform::Animator> _listAnimator;
  platform::Weak<QuestRewardTrackView> _rewardTrack;
  platform::Weak<QuestStreakController> _streak;
  platform::Weak<platform::Button> _claimAllButton;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<QuestItemView>> _rows;
  bool _isRenewing = false;
  bool _isClaiming = false;
};

}  // namespace client
