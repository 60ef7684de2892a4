// Says that the tournament is over, and shows the player's rank and rewards.
#pragma once

#include <optional>
#include <vector>

#include "client/integration/rewards/client_rewards.h"
#include "client/state/tournament/tournament_data.h"
#include "client/ui/windows/choice_popup.h"

namespace platform {
class Image;
}

namespace client {

class RewardRow;
class RewardsSummaryWindow;
class TopBarRequestsQueueController;
class TournamentLeaderBoard;
class VxTextTemplate;

struct TournamentEndedModel {
  std::string HeroImage;
  std::string HeroBackgroundImage;
  std::int32_t RankNumber = 0;
  std::int64_t FinalScore = 0;
  std::vector<TournamentPlayerRowModel> Rows;
  ClientRewards Rewards;
};

class TournamentEndedPopup final : public ChoicePopup {
 public:
  struct Needs {
    TopBarRequestsQueueController& TopBar;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // If `result` is absent, only says that the tournament is over. Ends when the rewards have flown away.
  platform::Task<> Converse(std::optional<TournamentEndedModel> result);

  static void Describe(platform::Description<TournamentEndedPopup>& type);

 private:
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<platform::Image> _heroBackgroundImage;
  platform::Weak<platform::Node> _online;
  platform::Weak<platform::Node> _offline;
  platform::Weak<VxTextTemplate> _rankText;  // takes "3rd" and 3, because languages need different ones
  platform::Weak<VxTextTemplate> _scoreText;
  platform::Weak<TournamentLeaderBoard> _leaderboard;
  platform::Weak<platform::Node> _rewardsArea;
  platform::Weak<RewardRow> _rewards;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;
  platform::Weak<platform::Node> _claimButton;
  platform::Weak<platform::Node> _continueButton;

  platform::Late<Needs> _needs;
};

platform::Task<> ShowTournamentEndPopUp(ScenesController& scenes, std::optional<TournamentEndedModel> result);

}  // namespace client
