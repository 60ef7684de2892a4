// Today's tournament: its rules and rewards, the leaderboard if the player has joined, and the button for its run. It
// is a tab of the navigation bar, and also a screen above the run or the heroes.
#pragma once

#include <vector>

#include "client/ui/scenes/navigation_tab.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/scenes/scene_controller.h"
#include "engine/model/enumerations/run_types.h"

namespace platform {
class Animator;
class Button;
}  // namespace platform

namespace client {

namespace SceneConsts {
constexpr SceneName TournamentLeaderboard = "TournamentLeaderboard";
}

class GameDataController;
class HeroesVisualContext;
class LockedHeroNotice;
class ModifiersContentView;
class PlayerDataController;
class RewardItemDisplay;
class TopBarRequestsQueueController;
class TournamentContext;
class TournamentEntry;
class TournamentLeaderBoard;
class VarnholdResourceProvider;
class VxTextTemplate;
class ClientTimeProvider;
struct TournamentHeroData;

// The page that is shown if there is a tournament.
class TournamentCenterPage final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const TournamentContext& Tournament;
    const HeroesVisualContext& ShownHero;
    const PlayerDataController& PlayerData;
    const GameDataController& GameData;
    const ClientTimeProvider& Clock;
    TournamentEntry& Entry;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Afterwards it updates itself with the tournament, its time and the selected hero.
  void Open();

  static void Describe(platform::Description<TournamentCenterPage>& type);

 private:
  enum class ViewType : std::int32_t { PreSigned = 1, LeaderBoard, Modifiers };

  void ShowTournament(const TournamentHeroData& tournament);
  void ShowPrizes(const TournamentHeroData& tournament) const;
  void SetViewType(ViewType viewType) const;
  void ShowWaysIn() const;
  void Play() const;

  platform::Weak<platform::Animator> _views;
  platform::Weak<VxTextTemplate> _tournamentTimerText;
  platform::Weak<ModifiersContentView> _modifiers;
  platform::Weak<platform::Node> _prizes;  // one tile for each of the first ranks
  platform::Weak<TournamentLeaderBoard> _leaderboard;
  platform::Weak<platform::Node> _heroScrollArea;
  platform::Weak<LockedHeroNotice> _lockedHero;
  platform::Weak<VxTextTemplate> _aimText;
  platform::Weak<VxTextTemplate> _currentRunStageText;
  platform::Weak<platform::Button> _infoButton;
  platform::Weak<platform::Button> _leaderBoardButton;
  platform::Weak<platform::Button> _modifiersButton;
  platform::Weak<platform::Button> _joinButton;
  platform::Weak<platform::Button> _playButton;
  platform::Weak<platform::Button> _continueButton;
  platform::Weak<platform::Button> _returnButton;  // leads back to the tournament's run, which is open below
  platform::Weak<platform::Button> _restartButton;

  platform::Late<Needs> _needs;
  platform::Subscription _countdown;
};

class TournamentCenterPageSceneController final : public SceneController {
 public:
  struct Needs {
    TournamentContext& Tournament;
    HeroesVisualContext& ShownHero;
    TopBarRequestsQueueController& TopBar;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Shows the page, or the reason why there is none. The player can close it at any time. If the device is offline, the
  // popup shows the last known standings, and a toast says so.
  platform::Task<> Open(SceneName scene, engine::HeroType hero, bool refresh);

  static void Describe(platform::Description<TournamentCenterPageSceneController>& type);

 private:
  platform::Weak<platform::Node> _lockedPage;
  platform::Weak<VxTextTemplate> _reachLevelToUnlockText;
  platform::Weak<platform::Node> _noInternetPage;
  platform::Weak<TournamentCenterPage> _page;
  platform::Weak<platform::Button> _closeButton;

  platform::Late<Needs> _needs;
};

class TournamentCenterTab final : public INavigationTab {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  explicit TournamentCenterTab(const Needs& needs) : _needs(needs) {}

  NavigationButtonType Type() const override { return NavigationButtonType::TournamentCenter; }
  SceneName Scene() const override { return SceneConsts::TournamentCenter; }
  platform::Task<> Show() override;

 private:
  const Needs _needs;
};

// Hides its node in the run's scene unless the run belongs to a tournament. With `invert`, hides it if the run does.
class ShowWhenInTournament final : public platform::Component {
 public:
  struct Needs {
    const GameDataController& GameData;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<ShowWhenInTournament>& type);

 private:
  void Awake() override;

  bool _invert = false;
  platform::Late<Needs> _needs;
};

// Opens the standings when the Button on its node is pressed.
class TournamentLeaderboardButton final : public platform::Component {
 public:
  struct Needs {
    const GameDataController& GameData;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Awake() override;

  platform::Late<Needs> _needs;
};

}  // namespace client
