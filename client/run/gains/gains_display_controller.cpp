#include "client/run/gains/gains_display_controller.h"

#include <algorithm>
#include <ranges>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/gains_item_display.h"
#include "client/run/items/slot_item.h"
#include "client/state/settings/game_settings.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/time/game_time.h"
#include "engine/model/board/cell_dto.h"
#include "engine/model/board/cell_history.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/services/haptics.h"

namespace client {

using namespace platform;

void GainDisplayVibrator::Inject(IHaptics& haptics, GameSettingsController& settings) {
  _haptics = haptics;
  _settings = settings;
}

Task<> GainDisplayVibrator::Vibrate(int gainCount) {
  if (!_settings->ActiveGameSettings().Value().VibrationsEnabled || gainCount < _minGainVibration) co_return;
  const int step = std::min(gainCount - _minGainVibration, _maxGainVibration);
  co_await GameTime::DelayGameTime(_delay);
  _haptics->Pulse(_baseDuration + step * _durationIncreasePerGain, _baseAmplitude + step * _amplitudeIncreasePerGain);
}

void GainDisplayVibrator::Describe(Description<GainDisplayVibrator>& type) {
  using Self = GainDisplayVibrator;
  type.Members<&Self::_baseDuration, &Self::_baseAmplitude, &Self::_amplitudeIncreasePerGain,
               &Self::_durationIncreasePerGain, &Self::_delay, &Self::_minGainVibration, &Self::_maxGainVibration>();
}

void GainsDisplayController::Inject(Pool<CoinGainDisplay>& pool, const GainsItemDisplayController& popups,
                                    SlotMachine& slotMachine, const SpinContext& spinContext,
                                    TutorialGlobalEvents& tutorialEvents, Ptr<IJackpotController> jackpot) {
  _pool = pool;
  _popups = popups;
  _slotMachine = slotMachine;
  _spinContext = spinContext;
  _tutorialGlobalEvents = tutorialEvents;
  _jackpotController = jackpot;
}

Task<> GainsDisplayController::DisplayTotalGains(std::vector<GainsDisplayModelGroup> gainGroups,
                                                 TotalGainsOptions options) {
  constexpr float SecondsOfAll = 0.45f;  // however many different sums there are
  const float wait = std::min(_delayBetweenCoinGainDisplay, SecondsOfAll / static_cast<float>(gainGroups.size()));
  _popups->MakeWayForTotals();
  std::vector<Task<>> displays;
  for (std::size_t index = 0; index < gainGroups.size() && !IsDestroyed(); ++index) {
    const GainsDisplayModelGroup& group = gainGroups[index];
    _tutorialGlobalEvents->OnShowCellCoinGainDisplay(group);
    _vibrator->Vibrate(static_cast<int>(index) + 1).Forget();
    _coinGainClip.Play2D({.Pitch = _pitches.at(std::min(index, _pitches.size() - 1))});
    for (const GainsDisplayModel& model : group.DisplayModels) displays.push_back(DisplayGain(model, options));
    co_await GameTime::DelayGameTime(options.OverrideGroupWaitTime.value_or(wait));
  }
  // Only now is the greatest of them known.
  if (_jackpotController && !IsDestroyed()) co_await _jackpotController->TryPlayJackpotEffectOnMachineScreen();
  co_await WhenAll(std::move(displays));
}

Task<> GainsDisplayController::DisplayGain(const GainsDisplayModel& model, const TotalGainsOptions& options) const {
  const Vector2 position = model.GetGainDisplayPosition(*_slotMachine);
  CoinGainDisplay& display = _pool->Spawn(GetNode());
  const Task<> shown =
      display.Display(position, model.Gains,
                      {options.AutoCollect ? _displayTime : 0, _collectTime, options.IsInAutoSpin, options.Format});
  if (model.SymbolPosition) ShowPayer(*model.SymbolPosition, display);
  if (_jackpotController)
    _jackpotController->TryShowJackpotEffect(position, static_cast<std::int32_t>(model.Gains)).Forget();
  if (options.OnCreated) RunGuarded([&] { options.OnCreated(model, display); });
  return shown;
}

// One that was merged or eaten has still paid, and is seen once more.
void GainsDisplayController::ShowPayer(engine::SimpleVector2Int cell, const CoinGainDisplay& display) const {
  if (const Ptr<SlotItem> payer = _slotMachine->GetSlotItemByIndexPosition(cell).Item())
    return payer->PlayPayAnimation();
  const auto history = _spinContext->GetHistory(cell);
  if (!history || !history->Cell->History) return;
  for (const engine::HistoryRowDTO& row : history->Cell->History->History() | std::views::reverse) {
    if (row.Type != engine::CellHistoryRow::RowType::BaseWorth) continue;
    const auto gone = _spinContext->GetSymbol(row.Actor, /*withDestroyed=*/true);
    if (gone) display.ShowGhost(gone->Asset.Sprite(), _slotMachine->GetSlotCellYSize());
    return;
  }
}

void GainsDisplayController::Describe(Description<GainsDisplayController>& type) {
  using Self = GainsDisplayController;
  type.Members<&Self::_vibrator, &Self::_coinGainClip, &Self::_pitches, &Self::_displayTime, &Self::_collectTime,
               &Self::_delayBetweenCoinGainDisplay>();
}

}  // namespace client
