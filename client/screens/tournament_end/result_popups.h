// Where the player stands: after one of their runs, and when the tournament is over.
#pragma once

#include <optional>
#include <vector>

#include "client/integration/rewards/client_rewards.h"
#include "client/state/tournament/tournament_data.h"
#include "client/ui/windows/choice_popup.h"

namespace platform {
class Image;
class Slider;
}  // namespace platform

namespace client {

class RewardRow;
class TournamentLeaderBoard;
class VxTextTemplate;

struct WorldClearedModel {
  std::string HeroImage;
  std::int64_t CurrentStage = 0;  // how many were completed
  std::int64_t MaxStage = 0;
  std::int64_t CurrentTournamentScore = 0;
  std::int64_t BestTournamentScore = 0;
  std::optional<platform::TimeSpan> TournamentTimeLeft;
  std::vector<TournamentPlayerRowModel> Rows;  // none where the server could not be asked
};

class WorldClearedPopup final : public ChoicePopup {
 public:
  // Whether the player wants another run of the tournament.
  platform::Task<bool> Converse(WorldClearedModel model);

  static void Describe(platform::Description<WorldClearedPopup>& type);

 private:
  void ShowTournamentRemainingTime(std::int32_t seconds) const;

  platform::Weak<platform::Image> _heroImage;
  platform::Weak<VxTextTemplate> _currentStageText;
  platform::Weak<VxTextTemplate> _tournamentScoreText;
  platform::Weak<VxTextTemplate> _bestTournamentScoreText;
  platform::Weak<platform::Slider> _currencyBar;
  platform::Weak<VxTextTemplate> _tournamentRemainingTimeText;
  platform::Weak<TournamentLeaderBoard> _leaderboard;
  platform::Weak<platform::Node> _noInternetTextArea;
  platform::Weak<platform::Node> _playAgainButton;
};

struct TournamentEndedModel {
  std::string HeroImage;
  std::int32_t RankNumber = 0;
  std::int64_t FinalScore = 0;
  std::vector<TournamentPlayerRowModel> Rows;
  ClientRewards Rewards;
};

class TournamentEndedPopup final : public ChoicePopup {
 public:
  // Without a result it says only that the tournament is over. The rewards have flown when this ends.
  platform::Task<> Converse(std::optional<TournamentEndedModel> result);

  static void Describe(platform::Description<TournamentEndedPopup>& type);

 private:
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<platform::Node> _online;
  platform::Weak<platform::Node> _offline;
  platform::Weak<VxTextTemplate> _rankText;  // takes "3rd" and 3, for each language to choose from
  platform::Weak<VxTextTemplate> _scoreText;
  platform::Weak<TournamentLeaderBoard> _leaderboard;
  platform::Weak<platform::Node> _rewardsArea;
  platform::Weak<RewardRow> _rewards;
  platform::Weak<platform::Node> _claimButton;
  platform::Weak<platform::Node> _continueButton;
};

platform::Task<bool> ShowWorldCompletePopup(ScenesController& scenes, WorldClearedModel model);
platform::Task<> ShowTournamentEndPopUp(ScenesController& scenes, std::optional<TournamentEndedModel> result);

}  // namespace client
