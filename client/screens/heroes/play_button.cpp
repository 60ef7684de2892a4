/*
 * Decides what a play button offers for one hero in one game mode, shows it, and passes a click
 * on. The factory condenses the state of game, player, profile and tournament into a plain model.
 * The button subscribes to the factory's changes, and at each of them builds a new model and
 * redraws itself. A click sends the model shown at that moment to the play requests, after a
 * confirmation if completed stages would be lost.
 */
#include "client/screens/heroes/play_button.h"

#include <algorithm>

#include "client/integration/account/player_profile_context.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/run_end.h"
#include "client/screens/heroes/play_requests.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/ui/tooltips/tooltip.h"
#include "client/utils/time/time_texts.h"
#include "engine/dto/player_dto.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using enum HeroPlayOptionType;

namespace {

constexpr Term HeroWaits{"Heroes/Hero Waits"};
constexpr Term RaceWaits{"Heroes/Race Waits"};

std::string GetButtonText(const PlayButtonModel& model) {
  namespace Code = ScriptLocalization::Code;
  // Registration outranks the option, so even a waiting tournament run, whose option is Continue,
  // gets this text while ShowRegister is set.
  if (model.ShowRegister) return Code::Tournament();
  if (model.OptionType == StartNewGame) return model.IsTournament() ? Code::Tournament() : Code::Play();
  return model.OptionType == Restart ? Code::Restart() : Code::Continue();
}

}  // namespace

PlayButtonModel PlayButtonModelFactory::Create(engine::HeroType hero, engine::GameModeType mode) const {
  PlayButtonModel model{hero, mode};
  // A locked hero keeps the model's initial values, and none of the steps below applies.
  if (!_needs.Heroes.HeroVisualModels().At(hero)->IsUnLocked().Visual().Value()) return model;

  Decide(model);
  // Restart implies that the open run is of this hero and mode, so the stages counted here are
  // those that would be lost.
  model.ToShowConfirmationPopUpOnPlay = model.OptionType == Restart && _needs.GameData.StagesCompleted() > 0;
  if (const auto profile = _needs.Profile.ProfileData().Value(); profile && model.OptionType != StartNewGame) {
    model.ProfileImage = profile->Icon;
  }
  if (const auto tournament = _needs.Tournament.TournamentData().Value()) model.RankIndex = tournament->MyRankIndex();
  if (model.IsTournament())
    model.TimeLeft = _needs.Tournament.TournamentOfflineData().Value()->SecondsToNextTournament();
  return model;
}

void PlayButtonModelFactory::Decide(PlayButtonModel& model) const {
  const engine::GameRunsOverviewDTO& runs = _needs.PlayerData.LastPlayerDto().Value()->GameRunsOverviewDto;
  const auto run = runs.GetGameOverview(model.Hero, model.GameModeType);
  model.OptionType = run ? Continue : StartNewGame;
  model.IsBetweenRuns = _needs.End.IsTaken();

  const bool isActive =
      runs.GetCurrentlyActiveGameOverview() == engine::HeroAndGameMode{model.Hero, model.GameModeType};
  // Names the run that this button would leave waiting: the tournament's, or that of the current
  // hero. Between runs nothing waits.
  if (!isActive && !model.IsBetweenRuns)
    model.WaitingRun = _needs.GameData.IsInTournament()
                           ? RaceWaits()
                           : HeroWaits(_needs.Heroes.GetCurrentHeroVisualModel().HeroAsset.Name());
  // The active run has three cases. Between runs it offers a new game. With 0 completed stages it
  // stays at Continue and sets ShouldOnlyHideScreen. With 3 it becomes Restart. A saved run that
  // is not active keeps Continue, unless its tournament is locked.
  if (run && isActive) {
    if (model.IsBetweenRuns) {
      model.OptionType = StartNewGame;
      return;
    }
    model.ShouldOnlyHideScreen = run->AmountOfStagesCompleted == 0;
    if (!model.ShouldOnlyHideScreen) model.OptionType = Restart;
  } else if (model.IsTournament()) {
    model.ShowRegister = !_needs.Profile.HasRealServerProfile().Value();
    if (!_needs.Tournament.IsTournamentUnlockedForHero(model.Hero)) model.OptionType = Locked;
  }
}

Observable<> PlayButtonModelFactory::Changes() const {
  // The other sources skip their first value and LastPlayerDto does not, so a new subscriber
  // doesn't redraw four times for values that are already there.
  return MergeWithoutReturnValue(_needs.PlayerData.LastPlayerDto(), _needs.Profile.HasRealServerProfile().Skip(1),
                                 _needs.Tournament.TournamentData().Skip(1),
                                 _needs.Tournament.TournamentOfflineData().Skip(1));
}

Task<bool> StartNewGameConfirmation::Show(const Node& from) {
  const Task<bool> answer = YesCancelTaskWindow::Show();
  GetNode().Get<ToolTipPlacement>()->SetToolTipPosition(from.WorldRect().At({0.5f, 1}));
  return answer;
}

void PlayButtonController::Describe(Description<PlayButtonController>& type) {
  type.Members<&PlayButtonController::_gameModeType, &PlayButtonController::_colour, &PlayButtonController::_base,
               &PlayButtonController::_face, &PlayButtonController::_playButtonText, &PlayButtonController::_runWaits,
               &PlayButtonController::_animatorState, &PlayButtonController::_confirmation,
               &PlayButtonController::_timerText, &PlayButtonController::_rankText,
               &PlayButtonController::_profileImage>()
      .Tagged(Optional{"_runWaits"})
      .Tagged(Optional{"_animatorState"})
      .Tagged(Optional{"_timerText"})
      .Tagged(Optional{"_rankText"})
      .Tagged(Optional{"_profileImage"})
      .Tagged(Operation::Of<&PlayButtonController::OnClicked>());
}

void PlayButtonController::SetHero(engine::HeroType hero) {
  // Takes the place of the subscription for the former hero, which would otherwise go on drawing
  // that hero on this button.
  _changes = _needs->Models.Changes().Subscribe([this, hero] {
    if (!IsDestroyed()) Show(_needs->Models.Create(hero, _gameModeType));
  });
}

void PlayButtonController::Show(PlayButtonModel model) {
  _model = std::move(model);
  GetNode().SetActive(_model.OptionType != Locked);
  _playButtonText->SetText(GetButtonText(_model));
  if (_runWaits) _runWaits->SetText(_model.WaitingRun);
  if (_animatorState) _animatorState->SetState(_model.OptionType);
  // A button that ends the present run has a different colour, so that it doesn't look like the main action.
  const std::string colour = _model.OptionType == Restart ? "wax" : _colour;
  _base->SetPicture("button_base." + colour);
  _face->SetPicture("button_face." + colour);
  _playButtonText->SetStyle("button on-" + colour);
  if (_model.IsTournament()) SyncTournament();
}

void PlayButtonController::SyncTournament() {
  _profileImage->GetNode().SetActive(!_model.ProfileImage.empty());
  if (!_model.ProfileImage.empty()) _profileImage->SetPicture(_model.ProfileImage);
  _rankText->GetNode().SetActive(_model.RankIndex.has_value());
  // A rank index of 0 is shown as 1. Without a rank the text is filled too, but its node is
  // hidden.
  _rankText->SetParams(_model.RankIndex.value_or(0) + 1);

  // Ends the former countdown before the check, so that a model without a time left doesn't leave
  // it running.
  _countdown.Dispose();
  if (!_model.TimeLeft) return;
  _countdown = _model.TimeLeft->Subscribe([timer = _timerText](std::int32_t seconds) {
    const TimeSpan left = TimeSpan::FromSeconds(std::max(seconds, 0));
    if (timer) timer->SetText(GetTimeSpanString(left, {.UseLetter = false, .UseTwoDigit = true}));
  });
}

Task<> PlayButtonController::OnClicked() {
  // The exchange sets the flag and returns its former value, so a second click during the
  // confirmation ends here. The hold below clears the flag on each later way out, also when the
  // player cancels.
  if (std::exchange(_isBusy, true)) co_return;
  const Hold busy([this] { _isBusy = false; });
  // A copy, since Show may replace the model while the confirmation is awaited. The request then
  // still carries what the player clicked.
  const PlayButtonModel pressed = _model;
  if (pressed.ToShowConfirmationPopUpOnPlay && !co_await _confirmation->Show(GetNode())) co_return;
  _needs->Requests.OnPlayHeroRequested(pressed).Forget();
}

}  // namespace client
