/*
 * Plays the groups of gains in the order given, with a sound, a vibration and one pooled text for
 * each gain. DisplayTotalGains starts the texts of a group together through DisplayGain, keeps
 * their tasks and goes on to the next group after a pause, so texts of several groups can overlap.
 * After the last group it plays the jackpot effect, if there is a jackpot controller, and then
 * waits for the texts. The vibrator runs beside this and is not waited for.
 */
#include "client/run/gains/gains_display_controller.h"

#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/items/slot_item.h"
#include "client/state/settings/game_settings.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/time/game_time.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/services/haptics.h"

namespace client {

using namespace platform;

Task<> GainDisplayVibrator::Vibrate(int gainCount) {
  if (!_needs->Settings.ActiveGameSettings().Value().VibrationsEnabled || gainCount < _minGainVibration) co_return;
  // The strength grows from the first group that vibrates and then levels off. With the default
  // values, group 3 has step 0 and pulses with 30 and 40; group 12 would have step 9, is held at
  // 7, and pulses with 65 and 75.
  const int step = std::min(gainCount - _minGainVibration, _maxGainVibration);
  co_await GameTime::DelayGameTime(_delay);
  _needs->Haptics.Pulse(_baseDuration + step * _durationIncreasePerGain,
                        _baseAmplitude + step * _amplitudeIncreasePerGain);
}

void GainDisplayVibrator::Describe(Description<GainDisplayVibrator>& type) {
  using Self = GainDisplayVibrator;
  type.Members<&Self::_baseDuration, &Self::_baseAmplitude, &Self::_amplitudeIncreasePerGain,
               &Self::_durationIncreasePerGain, &Self::_delay, &Self::_minGainVibration, &Self::_maxGainVibration>();
}

Task<> GainsDisplayController::DisplayTotalGains(std::vector<GainsDisplayModelGroup> gainGroups,
                                                 TotalGainsOptions options) {
  std::vector<Task<>> displays;
  // The controller may be destroyed during the pause at the end of a round, so this is checked
  // again before members are used.
  for (std::size_t index = 0; index < gainGroups.size() && !IsDestroyed(); ++index) {
    const GainsDisplayModelGroup& group = gainGroups[index];
    _needs->TutorialEvents.OnShowCellCoinGainDisplay(group);
    _vibrator->Vibrate(static_cast<int>(index) + 1).Forget();
    // Indexes past the end use the last pitch: with six pitches, index 9 becomes 5. The list needs
    // at least one entry, or at() throws.
    _coinGainClip.Play2D({.Pitch = _pitches.at(std::min(index, _pitches.size() - 1))});
    // The tasks are collected and not awaited here; waiting for each would show the gains one by
    // one.
    for (const GainsDisplayModel& model : group.DisplayModels) displays.push_back(DisplayGain(model, options));
    // Several groups may start in one frame, because a full board has up to 30 of them.
    co_await GameTime::DelayInTurn(options.OverrideGroupWaitTime.value_or(_delayBetweenCoinGainDisplay));
  }
  // The jackpot comes last, because only now the greatest of all gains is known.
  if (_needs->Jackpot && !IsDestroyed()) co_await _needs->Jackpot->TryPlayJackpotEffectOnMachineScreen();
  // Texts that have already started are waited for even if the loop ended early.
  co_await WhenAll(std::move(displays));
}

Task<> GainsDisplayController::DisplayGain(const GainsDisplayModel& model, const TotalGainsOptions& options) const {
  const Vector2 position = model.GetGainDisplayPosition(_needs->Machine);
  CoinGainDisplay& display = _needs->Displays.Spawn(GetNode());
  // Without AutoCollect the display time is 0, which keeps the text up until ManualCollect. The
  // room is measured on the cell at 0, 0 for every gain, relics included, so it relies on cells of
  // equal size.
  const Task<> shown =
      display.Display(position, model.Gains,
                      {.DisplayTime = options.AutoCollect ? _displayTime : 0,
                       .CollectTime = _collectTime,
                       .IsInAutoSpin = options.IsInAutoSpin,
                       .Format = options.Format,
                       .Room = _needs->Machine.GetSlotItemByIndexPosition({0, 0}).GetNode().WorldRect().Size()});
  // A relic's gain has no cell, and a cell's symbol may be gone by now. In both cases the text
  // appears without a pay animation.
  if (model.SymbolPosition) {
    const Ptr<SlotItem> payer = _needs->Machine.GetSlotItemByIndexPosition(*model.SymbolPosition).Item();
    if (payer) payer->PlayPayAnimation();
  }
  if (_needs->Jackpot) _needs->Jackpot->TryShowJackpotEffect(position, static_cast<std::int32_t>(model.Gains)).Forget();
  // The callback gets the text only after Display has been called on it.
  if (options.OnCreated) RunGuarded([&] { options.OnCreated(model, display); });
  return shown;
}

void GainsDisplayController::Describe(Description<GainsDisplayController>& type) {
  using Self = GainsDisplayController;
  type.Members<&Self::_vibrator, &Self::_coinGainClip, &Self::_pitches, &Self::_displayTime, &Self::_collectTime,
               &Self::_delayBetweenCoinGainDisplay>();
}

}  // namespace client
