// Starts, continues or restarts a hero's run in one mode. The button's model decides what a tap does, and
// HeroPlayRequests does it.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/ui/states/state_animator.h"
#include "client/ui/windows/task_window.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/reactive/property.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class GameDataController;
class HeroesData;
class HeroPlayRequests;
class PlayerDataController;
class PlayerProfileContext;
class RunEnd;
class TournamentContext;
class VxTextTemplate;

enum class HeroPlayOptionType : std::int32_t { Locked, StartNewGame, Restart, Continue };
constexpr auto ValuesOf(HeroPlayOptionType) {
  using enum HeroPlayOptionType;
  return platform::Enumeration<Locked, StartNewGame, Restart, Continue>;
}

class HeroPlayButtonOptionAnimatorState final : public StateAnimator<HeroPlayOptionType> {};

// Describes the state at the time when the model was created.
struct PlayButtonModel {
  engine::HeroType Hero{};
  engine::GameModeType GameModeType{};
  HeroPlayOptionType OptionType = HeroPlayOptionType::Locked;
  bool ShowRegister = false;          // the player needs a profile before a tournament
  bool ShouldOnlyHideScreen = false;  // its run is already open below the screen
  bool IsBetweenRuns = false;         // the last run is over, and its last page is open below
  std::string WaitingRun = {};        // a run with another hero or mode, which is kept
  bool ToShowConfirmationPopUpOnPlay = false;
  std::string ProfileImage = {};  // may be empty
  std::optional<std::int32_t> RankIndex = {};
  std::optional<platform::ReadOnlyReactiveProperty<std::int32_t>> TimeLeft = {};  // of the tournament, in seconds

  bool IsTournament() const { return GameModeType == engine::GameModeType::Tournament; }
};

// Belongs to the run's scope.
class PlayButtonModelFactory {
 public:
  struct Needs {
    const TournamentContext& Tournament;
    const PlayerProfileContext& Profile;
    const PlayerDataController& PlayerData;
    GameDataController& GameData;
    const HeroesData& Heroes;
    const RunEnd& End;
  };
  explicit PlayButtonModelFactory(const Needs& needs) : _needs(needs) {}

  PlayButtonModel Create(engine::HeroType hero, engine::GameModeType mode) const;
  // Raised at once, and whenever models may be outdated.
  platform::Observable<> Changes() const;

 private:
  void Decide(PlayButtonModel& model) const;

  const Needs _needs;
};

// Asks the player whether to end the present run, in a bubble above the button. A tap beside the bubble means no.
class StartNewGameConfirmation final : public YesCancelTaskWindow {
 public:
  platform::Task<bool> Show(const platform::Node& from);
};

// A component on a button. Hides the button if the mode is locked.
class PlayButtonController final : public platform::Component {
 public:
  struct Needs {
    const PlayButtonModelFactory& Models;
    HeroPlayRequests& Requests;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // The button stays up to date afterwards.
  void SetHero(engine::HeroType hero);

  static void Describe(platform::Description<PlayButtonController>& type);

 private:
  void Show(PlayButtonModel model);
  void SyncTournament();
  platform::Task<> OnClicked();

  platform::Late<Needs> _needs;

  engine::GameModeType _gameModeType{};
  std::string _colour;
  platform::Weak<platform::Image> _base;
  platform::Weak<platform::Image> _face;
  platform::Weak<platform::Label> _playButtonText;
  // Only buttons on the screen for choosing heroes have these.
  platform::Weak<AlreadyLocalizedVxText> _runWaits;
  platform::Weak<HeroPlayButtonOptionAnimatorState> _animatorState;
  platform::Weak<StartNewGameConfirmation> _confirmation;
  // Only buttons for tournaments have these.
  platform::Weak<platform::Label> _timerText;
  platform::Weak<VxTextTemplate> _rankText;
  platform::Weak<platform::Image> _profileImage;

  PlayButtonModel _model;
  bool _isBusy = false;
  platform::Subscription _changes;
  platform::Subscription _countdown;
};

}  // namespace client
