#include "client/run/controls/auto_spin.h"

#include <algorithm>

#include "client/analytics/events/offers.h"
#include "client/contracts/run/board_surroundings.h"
#include "client/events/signals.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/controls/multiple_spins.h"
#include "client/run/items/special_item.h"
#include "client/run/machine/game_state_handler.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/state/settings/game_settings.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/scenes/passing_scene.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/extensions/text_extensions.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/luck.h"
#include "engine/dto/progress_dto.h"
#include "engine/model/run/input_states.h"
#include "platform/async/application.h"
#include "platform/device/input.h"
#include "platform/motion/animator.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/pointer.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {
constexpr std::uint32_t Many = 50;  // spins by hand, after which anybody would be glad of it
}

void AutoSpinConfiguration::Describe(Description<AutoSpinConfiguration>& type) {
  type.Member<&AutoSpinConfiguration::StageCostPercentage>("_stageCostPercentage")
      .Member<&AutoSpinConfiguration::EnoughSpinsLeft>("_enoughSpinsLeft")
      .Member<&AutoSpinConfiguration::CompletedEnoughStagesPercentage>("_completedEnoughStagesPercentage")
      .Member<&AutoSpinConfiguration::NotTooManyEmptyCount>("_notTooManyEmptyCount");
}

bool AutoSpinConfiguration::Allows(GameDataController& game) const {
  const auto share = [](std::int64_t part, std::int64_t whole) {
    return static_cast<float>(part) / static_cast<float>(whole);
  };
  const auto isEmpty = [](const auto& symbol) { return !symbol; };
  return share(game.StageCurrency().Data().Value(), game.StageCost().Data().Value()) > StageCostPercentage &&
         game.RemainingSpins().Value() >= EnoughSpinsLeft &&
         std::ranges::count_if(game.Inventory().Value().Symbols, isEmpty) <= NotTooManyEmptyCount &&
         share(game.StageCompletedIndex().Visual().Value(), game.WorldStagesCount()) >= CompletedEnoughStagesPercentage;
}

bool IsInAutoSpin() {
  const Ptr<const Scene> run = TheScenes().Find(SceneConsts::Game);
  return run && run->Find<AutoSpinController>().IsInAutoSpin().Value();
}

void AutoSpinController::Describe(Description<AutoSpinController>& type) {
  using Self = AutoSpinController;
  type.Members<&Self::_autoSpinConfiguration, &Self::_configurationOnceIntroduced, &Self::_animator,
               &Self::_gainAnimator, &Self::_gainText, &Self::_stopArea, &Self::_autoSpinButton, &Self::_newSeal,
               &Self::_hint, &Self::_pauseHint, &Self::_wantedSeal, &Self::_spinButton, &Self::_confirmWindow,
               &Self::_delayAfterGainClose, &Self::_gainTextFormat>();
}

void AutoSpinController::Inject(GameDataController& gameData, IMainGameStateController& mainGameStateController,
                                SignalBus& signalBus, GameSettingsController& settings, NavBarContext& navigationBar,
                                engine::IAnalyticsEventProvider& analytics, MultipleSpinsContext& stake,
                                const PlayerDataController& playerData, const TutorialGlobalEvents& reels,
                                const SpinContext& run) {
  _gameData = gameData;
  _mainGameStateController = mainGameStateController;
  _signalBus = signalBus;
  _settings = settings;
  _navigationBar = navigationBar;
  _analytics = analytics;
  _stake = stake;
  _playerData = playerData;
  _reels = reels;
  _run = run;
}

void AutoSpinController::Start() {
  _isInAutoSpin.Subscribe([this](bool isOn) { FollowMode(isOn); }).AddTo(UntilDestroyed());
  MergeWithoutReturnValue(_gameData->StageCost().Data(), _gameData->RemainingSpins(), _gameData->Inventory(),
                          _gameData->StageCompletedIndex().Visual(), IsInAutoSpin())
      .Subscribe([this] { ShowAutoSpinIfNeeded(); })
      .AddTo(UntilDestroyed());
  _gameData->StageCurrency()
      .Visual()
      .Subscribe([this](std::int64_t balance) { FollowBalance(balance); })
      .AddTo(UntilDestroyed());
  // Input is locked while the mode is on, so it makes way for whatever wants the player's attention.
  TheScenes()
      .SceneLoaded
      .Add([this](Scene& scene) {
        if (scene.FindAll<PassingScene>().empty()) Pause();
      })
      .AddTo(UntilDestroyed());
  _mainGameStateController->NextInputState()
      .Subscribe([this](const InputState& state) { FollowRun(state); })
      .AddTo(UntilDestroyed());
  _mainGameStateController->IsWaitingForSpinClick()
      .Subscribe([this](bool isWaiting) { OfferOrResume(isWaiting); })
      .AddTo(UntilDestroyed());
  _stake->CurrentSpinAmountNumber()
      .Subscribe([this](std::int32_t) {
        if (!_stake->CanTakeTheRest()) _pauseHint->SetActive(false);
      })
      .AddTo(UntilDestroyed());
  _autoSpinButton->Clicked.Add([this] { Begin().Forget(); }).AddTo(UntilDestroyed());
  _spinButton->Clicked
      .Add([this] {
        const bool hasOnlyAsked = _mainGameStateController->IsWaitingForSpinClick().Value();
        if (!hasOnlyAsked) _waitsForATap = false;
      })
      .AddTo(UntilDestroyed());
  _newSeal->SetActive(!_isLearnt.Value());
}

void AutoSpinController::FollowRun(const InputState& state) {
  const bool isBeforeSpin = static_cast<bool>(state.As<engine::PreSpinInputState>());
  if (!isBeforeSpin) Pause();
  if (state.As<engine::GameOverInputState>()) _isAtItsEnd = true;
  // Spins that a second chance has brought are too dear to go by themselves.
  if (isBeforeSpin && std::exchange(_isAtItsEnd, false)) _isWanted.Set(false);
}

void AutoSpinController::OfferOrResume(bool isWaitingForSpin) {
  const bool isOffered = isWaitingForSpin && _autoSpinButton->GetNode().IsActiveSelf();
  if (isOffered) _isIntroduced.Set(true);
  _hint->SetActive(isOffered && IsToBeExplained());
  KeepItsCornerFree();
  if (isWaitingForSpin && IsToBePrepared()) _waitsForATap = true;
  _pauseHint->SetActive(isOffered && _isWanted && _waitsForATap && _stake->CanTakeTheRest());
  if (!_isWanted || _waitsForATap || !isOffered) return;
  _stake->AskAgain();
  _isInAutoSpin.Set(true);
}

void AutoSpinController::Update() {
  _autoSpinButton->SetInteractable(_spinButton->Interactable());
  _wantedSeal->SetActive(_isWanted.Value());
  // The raw pointer, since widgets hear nothing.
  const Vector2 finger = TheInput().PointerPosition();
  const bool isStopped = TheInput().PointerWentDown() && _stopArea->Contains(finger);
  // A tap that comes as a pick covers the button is meant all the same, unless it has found another there.
  constexpr float Haste = 1.5f;
  const bool isLate = Application::Loop().Seconds(Clock::Real) < _pausedAt + Haste;
  if (isStopped && isLate && !Pointer::TargetAt(finger)) _isWanted.Set(false);
  if (!_isInAutoSpin.Value()) return;
  if (isStopped) {
    _isWanted.Set(false);
    _isInAutoSpin.Set(false);
  } else if (_mainGameStateController->IsWaitingForSpinClick().Value()) {
    // What decides a stage is to be followed.
    _speedOverride.Dispose();
    if (!DecidesAStage()) _speedOverride = _settings->OverrideAnimationSpeed(1);
    _signalBus->Fire<SpinButtonClickedSignal>();
    // The button has only asked something, and the player is to answer.
    if (_mainGameStateController->IsWaitingForSpinClick().Value()) {
      _waitsForATap = true;
      Pause();
    }
  }
}

void AutoSpinController::ShowAutoSpinIfNeeded() {
  const bool isFamiliar = _isIntroduced.Value() || SpinsMade() >= Many;
  const AutoSpinConfiguration& configuration = *(isFamiliar ? _configurationOnceIntroduced : _autoSpinConfiguration);
  // A newcomer's won practice would count for most of a world.
  const bool isOffered = !_gameData->IsInTutorial().Value() && configuration.Allows(*_gameData);
  _autoSpinButton->GetNode().SetActive(_isInAutoSpin.Value() || isOffered);
  KeepItsCornerFree();
}

// Also where it isn't offered, and while something covers the board: a thumb that looks for it there would find a tab,
// and one that looks for a tab its neighbour.
void AutoSpinController::KeepItsCornerFree() {
  _corner = _isIntroduced.Value() ? _navigationBar->KeepCornerFree() : Hold();
}

Task<> AutoSpinController::StopAutoSpin() {
  if (!_isInAutoSpin.Value()) co_return;
  _isWanted.Set(false);
  _isInAutoSpin.Set(false);
  co_await DelaySeconds(static_cast<float>(_delayAfterGainClose) / 1000);
}

void AutoSpinController::ShowAutoSpinGain(std::int64_t spinGain) {
  if (!_isInAutoSpin.Value()) return;
  _gain += spinGain;
  _gainText->SetText(Format(_gainTextFormat, _gain));
  _gainAnimator->SetInteger("GainCountKey", ++_gainCount);
}

void AutoSpinController::FollowBalance(std::int64_t balance) {
  const std::int64_t gain = balance - std::exchange(_lastBalance, balance);
  if (gain > 0) ShowAutoSpinGain(gain);
}

void AutoSpinController::Pause() {
  if (!_isInAutoSpin.Value()) return;
  _pausedAt = Application::Loop().Seconds(Clock::Real);
  _isInAutoSpin.Set(false);
}

void AutoSpinController::FollowMode(bool isOn) {
  _eventSystemLock = isOn ? GameEventSystemSingleton::instance()->LockGameEventSystem() : Hold();
  _gain = _gainCount = 0;
  _gainText->SetText(Format(_gainTextFormat, _gain));
  _gainAnimator->SetInteger("GainCountKey", 0);
  _animator->SetBool("IsInAutoSpin", isOn);
  _speedOverride.Dispose();
}

std::uint32_t AutoSpinController::SpinsMade() const {
  return _playerData->Progress().Value()->StatisticsTracker.SpinAmount;
}

bool AutoSpinController::IsToBeExplained() {
  constexpr std::uint32_t WhileItIsRead = 5;
  return !_isLearnt.Value() && SpinsMade() >= Many && SpinsMade() < Many + WhileItIsRead;
}

// A new stage's toll and villains are to be looked at. Whoever has staked may want to do so with all that is left, and
// whoever has saved a relic, to use it where it counts.
bool AutoSpinController::IsToBePrepared() {
  const auto awaitsUse = [this](const auto& relic) { return AwaitsUse(*relic.second, *_run); };
  return _gameData->SpinsAmountDoneInThisStage().Value() == 0 || _stake->CanTakeTheRest() ||
         (DecidesAStage() && std::ranges::any_of(_run->Equipments(), awaitsUse));
}

bool AutoSpinController::DecidesAStage() const {
  return _gameData->RemainingSpins().Value() <= _stake->CurrentSpinAmountNumber().Value();
}

Task<> AutoSpinController::Begin() {
  // While it waits for the player, its tick says that it is on.
  if (_isWanted.Value()) {
    _isWanted.Set(false);
    _pauseHint->SetActive(false);
    co_return;
  }
  if (!_isLearnt.Value() && !co_await _confirmWindow->Show()) co_return;
  _isLearnt.Set(true);
  _newSeal->SetActive(false);
  _hint->SetActive(false);
  _isWanted.Set(true);
  _waitsForATap = false;
  _isInAutoSpin.Set(true);
  SendAnalytics(*_analytics, SpeedModeUsedAnalyticsEvent{});
}

void AutoSpinPopUp::Describe(Description<AutoSpinPopUp>& type) {
  type.Base<YesCancelTaskWindow>().Members<&AutoSpinPopUp::_AutoSpinLongText>();
}

void AutoSpinPopUp::OnEnable() {
  const float bonus = _resourceProvider->GetGameConfig().Data().EntityLuckModifiersConfig->PerAutoSkipLuckModifier;
  const RegexReplacer luck("<LUCK_AMOUNT>", Format("X<style=verb>{0:N2}</style>", bonus + 1));
  _AutoSpinLongText->SetText(luck.Replace(TheLocalization().Translate("Windows/Auto Spin Question")));
}

}  // namespace client
