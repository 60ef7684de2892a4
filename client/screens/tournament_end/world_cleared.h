// The last page of a tournament's run, with its score and the standings. After any other run it shows the stage's coins
// instead, and leads to rewards that can be collected.
#pragma once

#include <optional>
#include <vector>

#include "client/contracts/screens/run_destination.h"
#include "client/state/tournament/tournament_data.h"
#include "client/ui/windows/choice_popup.h"
#include "client/utils/time/timer.h"

namespace platform {
class Image;
class Slider;
}  // namespace platform

namespace client {

class GameDataController;
class HeroesData;
class IEquipmentContext;
class PlayerDataController;
class SeasonPassContext;
class TournamentLeaderBoard;
class VxTextTemplate;

struct TournamentStanding {
  std::int64_t CurrentTournamentScore = 0;
  std::int64_t BestTournamentScore = 0;
  std::optional<platform::TimeSpan> TournamentTimeLeft;
  std::vector<TournamentPlayerRowModel> Rows;  // empty if the server couldn't be asked

  std::optional<std::int32_t> MyRankIndex() const;
};

// For the run in the mirrors, which the engine may have ended already.
platform::Task<WorldClearedResponseType> ShowWorldCompletePopup(ScenesController& scenes,
                                                                std::optional<TournamentStanding> standing);

class WorldClearedPopup final : public ChoicePopup {
 public:
  struct Needs {
    GameDataController& GameData;
    const PlayerDataController& PlayerData;
    const HeroesData& Heroes;
    const IEquipmentContext& Equipment;
    const SeasonPassContext& SeasonPass;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<WorldClearedResponseType> Converse(std::optional<TournamentStanding> standing);

  static void Describe(platform::Description<WorldClearedPopup>& type);

 private:
  enum class Choice : std::size_t { Complete, Shop, Equipment, DailyQuests, SeasonPass };

  void OnDestroy() override { _countdown.Dispose(); }
  void ShowStanding(const TournamentStanding& standing);
  void ShowTournamentRemainingTime(std::int32_t seconds) const;
  void ShowStage() const;
  void ShowWhatWaits() const;
  void ShowAmount(std::int64_t amount, std::int64_t target) const;
  WorldClearedResponseType Follow(Choice choice) const;

  std::vector<platform::Weak<platform::Node>> _showOnNormalMode;
  std::vector<platform::Weak<platform::Node>> _showOnTournamentMode;
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<VxTextTemplate> _currentStageText;
  platform::Weak<VxTextTemplate> _amountText;  // takes the score or the stage's coins
  platform::Weak<platform::Slider> _currencyBar;

  platform::Weak<VxTextTemplate> _bestTournamentScoreText;
  platform::Weak<VxTextTemplate> _tournamentRemainingTimeText;
  platform::Weak<TournamentLeaderBoard> _leaderboard;
  platform::Weak<platform::Node> _noInternetTextArea;

  platform::Weak<VxTextTemplate> _currencyText;
  platform::Weak<VxTextTemplate> _bestStageText;
  platform::Weak<platform::Node> _newHighScoreArea;
  platform::Weak<platform::Node> _goToShopButton;
  platform::Weak<platform::Node> _goToUpgradeItemsButton;
  platform::Weak<platform::Node> _goToDailyQuestButton;
  platform::Weak<platform::Node> _goToSeasonPassButton;

  platform::Late<Needs> _needs;
  Timer _countdown;
};

}  // namespace client
