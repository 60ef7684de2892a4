#include "client/run/gains/gains_display_controller.h"

#include <algorithm>
#include <cmath>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/animation/icon_focus.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/gain_credits.h"
#include "client/run/gains/gains_item_display.h"
#include "client/run/items/slot_item.h"
#include "client/run/stage/run_diary.h"
#include "client/state/settings/game_settings.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/time/game_time.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/node_tweens.h"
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
                                    SlotMachine& slotMachine, const GainCredits& credits,
                                    TutorialGlobalEvents& tutorialEvents, const GameDataController& run,
                                    RunDiary& diary, Ptr<IJackpotController> jackpot) {
  _pool = pool;
  _popups = popups;
  _slotMachine = slotMachine;
  _credits = credits;
  _tutorialGlobalEvents = tutorialEvents;
  _run = run;
  _diary = diary;
  _jackpotController = jackpot;
}

namespace {

// How many of the groups only send their coins. On a small board each cell tells its number, and on a large one those
// that have paid most.
std::size_t CrowdOf(const std::vector<GainsDisplayModelGroup>& gainGroups) {
  constexpr std::size_t MostCells = 9, MostNumbers = 6;
  const auto cellsFrom = [&gainGroups](std::size_t first) {
    std::size_t cells = 0;
    for (; first < gainGroups.size(); ++first) cells += gainGroups[first].DisplayModels.size();
    return cells;
  };
  if (cellsFrom(0) <= MostCells) return 0;
  std::size_t crowd = gainGroups.size() - 1;
  while (crowd > 0 && cellsFrom(crowd - 1) <= MostNumbers) --crowd;
  return crowd;
}

// Beats follow one another by the clock. Where frames are slow, several fall into one.
class Rhythm {
 public:
  Task<> Wait(float seconds) {
    _next += GameTime::GetTimeInGameTimeScale(seconds);
    const float left = _next - Now();
    return left > 0 ? DelaySeconds(left, /*ignoreTimeScale=*/true) : Task<>::CompletedTask();
  }

 private:
  static float Now() { return Application::Loop().Seconds(Clock::Real); }
  float _next = Now();
};

}  // namespace

Task<> GainsDisplayController::DisplayTotalGains(std::vector<GainsDisplayModelGroup> gainGroups,
                                                 TotalGainsOptions options) {
  constexpr float SecondsOfCrowd = 0.2f;  // however many different sums there are
  constexpr float SecondsOfNumbers = 0.4f;
  constexpr float SecondsToTheGreatest = 0.28f;
  constexpr float FullShare = 0.2f;  // of the toll, from which a number is no larger
  constexpr std::size_t MostStars = 3;
  co_await _popups->MakeWayForTotals();
  if (gainGroups.empty() || IsDestroyed()) co_return;
  const bool isGreat = _jackpotController && _jackpotController->IsGreatSpin();
  const std::size_t crowd = CrowdOf(gainGroups), numbers = gainGroups.size() - crowd;
  const std::size_t stars = isGreat ? std::min(MostStars, numbers) : 0;
  const auto shareOf = [this](float seconds, std::size_t groups) {
    return std::min(_delayBetweenCoinGainDisplay, seconds / static_cast<float>(groups));
  };
  if (!isGreat) ShowHelp(gainGroups.back());
  std::vector<Task<>> displays;
  Rhythm rhythm;
  for (std::size_t index = 0; index < gainGroups.size(); ++index) {
    const GainsDisplayModelGroup& group = gainGroups[index];
    const std::size_t later = gainGroups.size() - 1 - index;
    const bool isStar = later < stars;
    if (isStar) {
      co_await PutInFront(group, /*isGreatest=*/later == 0);
      rhythm = Rhythm();
    }
    if (IsDestroyed()) break;
    _tutorialGlobalEvents->OnShowCellCoinGainDisplay(group);
    _vibrator->Vibrate(static_cast<int>(index) + 1).Forget();
    PlayNote(index, later, isGreat);
    float scale = std::lerp(0.85f, 1.4f, std::clamp(_run->ShareOfToll(group.Gains) / FullShare, 0.0f, 1.0f));
    if (isStar) scale *= 1 + 0.2f * static_cast<float>(stars - later);
    const float cells = group.DisplayModels.size() > 1 ? 1 : 2;  // that each may cover
    const std::string format = index < crowd ? "" : options.Format;
    for (const GainsDisplayModel& model : group.DisplayModels)
      displays.push_back(DisplayGain(model, options, format, scale, cells * _slotMachine->GetSlotCellYSize()));
    const float pause = isStar          ? _starTime
                        : later == 1    ? SecondsToTheGreatest
                        : index < crowd ? shareOf(SecondsOfCrowd, crowd)
                                        : shareOf(SecondsOfNumbers, numbers);
    co_await rhythm.Wait(options.OverrideGroupWaitTime.value_or(pause));
  }
  co_await WhenAll(std::move(displays));
  if (isGreat && !IsDestroyed()) SetIconFocus(false, _slotMachine->LastResult(), {}).Forget();
}

// Each is a step above the one before. A great spin ends on the highest, however few there are.
void GainsDisplayController::PlayNote(std::size_t before, std::size_t later, bool isGreat) const {
  const std::size_t highest = _pitches.size() - 1;
  const std::size_t fromTheTop = highest - std::min(later, highest);
  _coinGainClip.Play2D({.Pitch = _pitches[isGreat ? fromTheTop : std::min(before, fromTheTop)]});
}

Task<> GainsDisplayController::Celebrate(const std::vector<GainsDisplayModelGroup>& gainGroups) const {
  NoteWhoHasGone(gainGroups);
  return _jackpotController ? _jackpotController->TryPlayJackpotEffectOnMachineScreen(_credits->PayersOf(gainGroups))
                            : Task<>::CompletedTask();
}

void GainsDisplayController::NoteWhoHasGone(const std::vector<GainsDisplayModelGroup>& gainGroups) const {
  for (const GainsDisplayModelGroup& group : gainGroups) {
    for (const GainsDisplayModel& gain : group.DisplayModels) {
      const auto gone = gain.SymbolPosition ? _credits->GonePayer(*gain.SymbolPosition) : nullptr;
      if (gone) _diary->NotePaidWhenDestroyed(gone->Asset.Id(), gain.Gains);
    }
  }
}

Task<> GainsDisplayController::DisplayGain(const GainsDisplayModel& model, const TotalGainsOptions& options,
                                           const std::string& format, float scale, float room) const {
  const Vector2 position = model.GetGainDisplayPosition(*_slotMachine);
  CoinGainDisplay& display = _pool->Spawn(GetNode());
  const Task<> shown = display.Display(position, model.Gains,
                                       {.DisplayTime = options.AutoCollect ? _displayTime : 0,
                                        .CollectTime = _collectTime,
                                        .IsInAutoSpin = options.IsInAutoSpin,
                                        .Scale = scale,
                                        .Room = room,
                                        .Format = format});
  if (model.SymbolPosition) ShowPayer(*model.SymbolPosition, display);
  if (_jackpotController)
    _jackpotController->TryShowJackpotEffect(position, static_cast<std::int32_t>(model.Gains)).Forget();
  if (options.OnCreated) RunGuarded([&] { options.OnCreated(model, display); });
  return shown;
}

// One that was merged or eaten has still paid, and is seen once more.
void GainsDisplayController::ShowPayer(engine::SimpleVector2Int cell, const CoinGainDisplay& display) const {
  if (const Ptr<SlotItem> payer = _slotMachine->GetSlotItemByIndexPosition(cell).Item()) {
    payer->PlayPayAnimation();
  } else if (const Ref<const SymbolInstance> gone = _credits->GonePayer(cell)) {
    display.ShowGhost(gone->Asset.Sprite(), _slotMachine->GetSlotCellYSize());
  }
}

Task<> GainsDisplayController::PutInFront(const GainsDisplayModelGroup& group, bool isGreatest) const {
  if (isGreatest) {
    _breathSound.Play2D();
    co_await GameTime::DelayGameTime(_breathTime);
  }
  if (IsDestroyed()) co_return;
  SetIconFocus(true, _slotMachine->LastResult(), ShowHelp(group)).Forget();
  co_await GameTime::DelayGameTime(_sparkTime);
}

std::vector<Weak<BaseItem>> GainsDisplayController::ShowHelp(const GainsDisplayModelGroup& group) const {
  constexpr int MostSparks = 16;
  std::vector<Weak<BaseItem>> involved;
  int sparks = 0;
  for (const GainsDisplayModel& gain : group.DisplayModels) {
    if (!gain.SymbolPosition) continue;
    const SlotReelItem& cell = _slotMachine->GetSlotItemByIndexPosition(*gain.SymbolPosition);
    involved.emplace_back(cell.Item());
    for (const GainCredits::Helper& helper : _credits->HelpersOf(gain)) {
      if (++sparks <= MostSparks) SendSpark(helper.Position, cell.GetNode().Position()).Forget();
      if (!helper.Symbol) continue;
      helper.Symbol->PlayPayAnimation();
      involved.emplace_back(helper.Symbol);
    }
  }
  return involved;
}

Task<> GainsDisplayController::SendSpark(Vector2 from, Vector2 to) const {
  constexpr float SecondsOfTrail = 0.3f;
  const Weak<Node> spark = _spark.Instantiate(GetNode());
  spark->SetPosition(from);
  co_await GameTime::UseGameTimeScale(TweenPosition(*spark, to, _sparkTime)).SetEase(Ease::InOutSine);
  co_await DelaySeconds(SecondsOfTrail);
  if (spark) spark->Destroy();
}

void GainsDisplayController::Describe(Description<GainsDisplayController>& type) {
  using Self = GainsDisplayController;
  type.Members<&Self::_vibrator, &Self::_coinGainClip, &Self::_pitches, &Self::_displayTime, &Self::_collectTime,
               &Self::_delayBetweenCoinGainDisplay, &Self::_spark, &Self::_sparkTime, &Self::_starTime,
               &Self::_breathTime, &Self::_breathSound>();
}

}  // namespace client
