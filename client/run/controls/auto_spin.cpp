#include "client/run/controls/auto_spin.h"

#include <algorithm>

#include "client/analytics/events/offers.h"
#include "client/events/signals.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/scenes/passing_scene.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/extensions/text_extensions.h"
#include "engine/config/game_config.h"
#include "engine/config/pickers/luck.h"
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
  return share(game.StageCurrency().Visual().Value(), game.StageCost().Visual().Value()) > StageCostPercentage &&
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
  type.Members<&Self::_autoSpinConfiguration, &Self::_animator, &Self::_gainAnimator, &Self::_gainText,
               &Self::_stopArea, &Self::_autoSpinButton, &Self::_spinButton, &Self::_confirmWindow,
               &Self::_delayAfterGainClose, &Self::_gainTextFormat>();
}

void AutoSpinController::Start() {
  _isInAutoSpin.Subscribe([this](bool isOn) { FollowMode(isOn); }).AddTo(UntilDestroyed());
  MergeWithoutReturnValue(_needs->GameData.StageCost().Visual(), _needs->GameData.RemainingSpins(),
                          _needs->GameData.Inventory(), _needs->GameData.StageCompletedIndex().Visual(), IsInAutoSpin())
      .Subscribe([this] { ShowAutoSpinIfNeeded(); })
      .AddTo(UntilDestroyed());
  _needs->GameData.StageCurrency()
      .Visual()
      .Subscribe([this](std::int64_t balance) { FollowBalance(balance); })
      .AddTo(UntilDestroyed());
  // Ends the mode whenever a new scene needs the player's attention, because input is locked while the mode is on.
  TheScenes()
      .SceneLoaded
      .Add([this](Scene& scene) {
        if (_isInAutoSpin.Value() && scene.FindAll<PassingScene>().empty()) End();
      })
      .AddTo(UntilDestroyed());
  _needs->Loop.NextInputState()
      .Subscribe([this](const InputState& state) { FollowRun(state); })
      .AddTo(UntilDestroyed());
  _needs->Loop.IsWaitingForSpinClick()
      .Subscribe([this](bool isWaiting) {
        if (isWaiting) GoOnAfterPick();
      })
      .AddTo(UntilDestroyed());
  _autoSpinButton->Clicked.Add([this] { AskPlayer().Forget(); }).AddTo(UntilDestroyed());
}

void AutoSpinController::FollowRun(const InputState& state) {
  if (state.As<engine::PreSpinInputState>()) return;
  if (!state.As<engine::EntityPickInputState>()) return End();
  if (_isInAutoSpin.Value()) _pausedAt = Application::Loop().Seconds(Clock::Real);
  _isInAutoSpin.Set(false);
}

void AutoSpinController::GoOnAfterPick() {
  if (_stage == _needs->GameData.StagesCompleted()) return _isInAutoSpin.Set(true);
  _stage.reset();
}

void AutoSpinController::Update() {
  _autoSpinButton->SetInteractable(_spinButton->Interactable());
  if (!_stage) return;
  // Reads the raw pointer, because the locked input doesn't reach widgets.
  const Vector2 finger = TheInput().PointerPosition();
  const bool isStopped = TheInput().PointerWentDown() && _stopArea->Contains(finger);
  // A tap still counts shortly after a pick has covered the button, unless it hits something else there.
  constexpr float Haste = 1.5f;
  const bool isLate = Application::Loop().Seconds(Clock::Real) < _pausedAt + Haste && !Pointer::TargetAt(finger);
  if (isStopped && (_isInAutoSpin.Value() || isLate)) {
    End();
  } else if (_isInAutoSpin.Value() && _needs->Loop.IsWaitingForSpinClick().Value()) {
    _needs->Signals.Fire<SpinButtonClickedSignal>();
  }
}

void AutoSpinController::ShowAutoSpinIfNeeded() {
  _autoSpinButton->GetNode().SetActive(_isInAutoSpin.Value() || _autoSpinConfiguration->Allows(_needs->GameData));
}

Task<> AutoSpinController::StopAutoSpin() {
  if (!_isInAutoSpin.Value()) co_return;
  End();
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
  ShowAutoSpinIfNeeded();
}

void AutoSpinController::FollowMode(bool isOn) {
  _eventSystemLock = isOn ? GameEventSystemSingleton::instance()->LockGameEventSystem() : Hold();
  _gain = _gainCount = 0;
  _gainText->SetText(Format(_gainTextFormat, _gain));
  _gainAnimator->SetInteger("GainCountKey", 0);
  _animator->SetBool("IsInAutoSpin", isOn);
  _speedOverride = isOn ? _needs->Settings.OverrideAnimationSpeed(1) : Hold();
}

void AutoSpinController::End() {
  _stage.reset();
  _isInAutoSpin.Set(false);
}

Task<> AutoSpinController::AskPlayer() {
  if (!co_await _confirmWindow->Show()) co_return End();
  _stage = _needs->GameData.StagesCompleted();
  _isInAutoSpin.Set(true);
  SendAnalytics(_needs->Analytics, SpeedModeUsedAnalyticsEvent{});
}

void AutoSpinPopUp::Describe(Description<AutoSpinPopUp>& type) {
  type.Base<YesCancelTaskWindow>().Members<&AutoSpinPopUp::_AutoSpinLongText>();
}

void AutoSpinPopUp::OnEnable() {
  const float bonus = _needs->Resources.GetGameConfig().Data().EntityLuckModifiersConfig->PerAutoSkipLuckModifier;
  const RegexReplacer luck("<LUCK_AMOUNT>", Format("X<style=verb>{0:N2}</style>", bonus + 1));
  _AutoSpinLongText->SetText(luck.Replace(TheLocalization().Translate("Windows/Auto Spin Question")));
}

}  // namespace client
