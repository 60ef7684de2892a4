// Starts, continues or restarts a hero's run in one mode. What a tap does is decided in its model; HeroPlayRequests
// carries that out.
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

// As things stood when it was made.
struct PlayButtonModel {
  engine::HeroType Hero{};
  engine::GameModeType GameModeType{};
  HeroPlayOptionType OptionType = HeroPlayOptionType::Locked;
  bool ShowRegister = false;          // a tournament needs a profile first
  bool ShouldOnlyHideScreen = false;  // its run is the one on the screen
  bool IsBetweenRuns = false;         // the last one is over, and its closing page waits below
  std::string WaitingRun = {};        // that is under way elsewhere, and is kept
  bool ToShowConfirmationPopUpOnPlay = false;
  std::string ProfileImage = {};  // may be empty
  std::optional<std::int32_t> RankIndex = {};
  std::optional<platform::ReadOnlyReactiveProperty<std::int32_t>> TimeLeft = {};  // of the tournament, in seconds

  bool IsTournament() const { return GameModeType == engine::GameModeType::Tournament; }
};

// A service of the run.
class PlayButtonModelFactory {
 public:
  PlayButtonModelFactory(const TournamentContext& tournamentContext, const PlayerProfileContext& playerProfileContext,
                         const PlayerDataController& playerData, GameDataController& gameData,
                         const HeroesData& heroesData, const RunEnd& runEnd)
      : _tournamentContext(tournamentContext),
        _playerProfileContext(playerProfileContext),
        _playerData(playerData),
        _gameData(gameData),
        _heroesData(heroesData),
        _runEnd(runEnd) {}

  PlayButtonModel Create(engine::HeroType hero, engine::GameModeType mode) const;
  // At once, and whenever a model may have become stale.
  platform::Observable<> Changes() const;

 private:
  void Decide(PlayButtonModel& model) const;

  const TournamentContext& _tournamentContext;
  const PlayerProfileContext& _playerProfileContext;
  const PlayerDataController& _playerData;
  GameDataController& _gameData;
  const HeroesData& _heroesData;
  const RunEnd& _runEnd;
};

// Asks, in a bubble above the button that was pressed, whether to give up the run. A tap beside it says no.
class StartNewGameConfirmation final : public YesCancelTaskWindow {
 public:
  platform::Task<bool> Show(const platform::Node& from);
};

// Stands on a button, which it hides for what is locked.
class PlayButtonController final : public platform::Component {
 public:
  void Inject(const PlayButtonModelFactory& models, HeroPlayRequests& requests);

  // It keeps itself up to date from then on.
  void SetHero(engine::HeroType hero);

  static void Describe(platform::Description<PlayButtonController>& type);

 private:
  void Show(PlayButtonModel model);
  void SyncTournament();
  platform::Task<> OnClicked();
  void GoOn();

  platform::Ptr<const PlayButtonModelFactory> _models;
  platform::Ptr<HeroPlayRequests> _requests;

  engine::GameModeType _gameModeType{};
  std::string _colour;
  platform::Weak<platform::Image> _base;
  platform::Weak<platform::Image> _face;
  platform::Weak<platform::Label> _playButtonText;
  // Only where the heroes are chosen.
  platform::Weak<AlreadyLocalizedVxText> _runWaits;
  platform::Weak<HeroPlayButtonOptionAnimatorState> _animatorState;
  platform::Weak<StartNewGameConfirmation> _confirmation;
  // Only a tournament's button has these.
  platform::Weak<platform::Label> _timerText;
  platform::Weak<VxTextTemplate> _rankText;
  platform::Weak<platform::Image> _profileImage;

  PlayButtonModel _model;
  bool _isBusy = false;
  platform::Subscription _changes;
  platform::Subscription _countdown;
};

}  // namespace client
