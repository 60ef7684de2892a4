#include "client/run/gains/gains_display_controller.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/animation/icon_focus.h"
#include "client/run/board/reel_items.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/gain_credits.h"
#include "client/run/gains/gains_item_display.h"
#include "client/run/gains/reckoning.h"
#include "client/run/items/slot_item.h"
#include "client/run/items/special_item.h"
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

void GainsDisplayController::Inject(Pool<CoinGainDisplay>& pool, GainsItemDisplayController& popups,
                                    SlotMachine& slotMachine, const GainCredits& credits, const Reckoning& reckoning,
                                    TutorialGlobalEvents& tutorialEvents, const GameDataController& run,
                                    Ptr<IJackpotController> jackpot) {
  _pool = pool;
  _popups = popups;
  _slotMachine = slotMachine;
  _credits = credits;
  _reckoning = reckoning;
  _tutorialGlobalEvents = tutorialEvents;
  _run = run;
  _jackpotController = jackpot;
}

namespace {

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

// How a spin's groups follow one another, in seconds.
struct Pace {
  float Coins = 0.12f;         // for all groups that have no number
  float Numbers = 0.5f;        // for all others
  float ToTheGreatest = 0.2f;  // from the one before it
  float Greatest = 0.25f;      // before it flies
  std::size_t MostStars = 0;
  bool IsSeenTogether = false;  // no number flies before the greatest has been read
};
constexpr Pace OfASpin;
constexpr Pace OfAFullBoard{.Greatest = 0.35f, .IsSeenTogether = true};
constexpr Pace OfAReckonedSpin{.Numbers = 0.2f, .ToTheGreatest = 0.05f, .Greatest = 0.04f};
constexpr Pace OfAGreatSpin{.MostStars = 3};

// These count from the greatest group on, which is the last.

// A large board has numbers only for so many cells.
std::size_t CountNumbers(const GainGroups& groups) {
  constexpr std::size_t SmallBoard = 9, MostNumbers = 6;
  std::size_t cells = 0;
  for (const GainsDisplayModelGroup& group : groups) cells += group.DisplayModels.size();
  std::size_t room = cells > SmallBoard ? MostNumbers : cells;
  std::size_t numbers = 0;
  for (const GainsDisplayModelGroup& group : groups | std::views::reverse) {
    const std::size_t needed = group.DisplayModels.size();
    if (numbers > 0 && needed > room) break;
    room -= std::min(room, needed);
    ++numbers;
  }
  return numbers;
}

std::size_t CountStars(const GainGroups& groups, std::size_t most) {
  constexpr std::int64_t LeastShare = 3;  // of the greatest
  std::size_t stars = 0;
  while (stars < most && groups[groups.size() - 1 - stars].Gains * LeastShare >= groups.back().Gains) {
    ++stars;
  }
  return stars;
}

// Where many pay alike, nobody does.
std::size_t CountStandingOut(const GainGroups& groups) {
  constexpr std::size_t ShareOfCells = 3;
  std::size_t all = 0, cells = 0, standingOut = 0;
  for (const GainsDisplayModelGroup& group : groups) all += group.DisplayModels.size();
  for (const GainsDisplayModelGroup& group : groups | std::views::reverse) {
    cells += group.DisplayModels.size();
    if (group.Gains * 2 < groups.back().Gains || cells * ShareOfCells > all) break;
    ++standingOut;
  }
  return standingOut;
}

}  // namespace

bool GainsDisplayController::IsForReckoning(const GainGroups& groups, bool isGreat) const {
  constexpr std::size_t SmallBoard = 15;
  constexpr float MaxTimeScaleToRun = 2;
  const std::optional<engine::SimpleVector2Int> payer = groups.back().DisplayModels.front().SymbolPosition;
  std::size_t cells = 0;
  std::int64_t sum = 0;
  for (const GainsDisplayModelGroup& group : groups) {
    cells += group.DisplayModels.size();
    sum += group.Gains * static_cast<std::int64_t>(group.DisplayModels.size());
  }
  const bool isLarge = cells > SmallBoard;
  const std::int64_t leastShare = isLarge ? 10 : 4;  // of the spin
  return GameTime::TimeScale() <= MaxTimeScaleToRun && (isGreat || isLarge) && payer &&
         groups.back().Gains * leastShare >= sum && _reckoning->HasMuchToTell(*payer);
}

auto GainsDisplayController::StageGains(const GainGroups& gainGroups, bool isGreat, bool isReckoned) const
    -> std::vector<Moment> {
  constexpr float FullShare = 0.2f;  // of the toll, from which a number is no larger
  const std::size_t numbers = CountNumbers(gainGroups);
  const bool isCrowded = numbers < gainGroups.size();
  const float leastScale = isCrowded ? 1.1f : 0.85f;  // where the cells are small, the numbers aren't
  const Pace& pace = isReckoned ? OfAReckonedSpin : isGreat ? OfAGreatSpin : isCrowded ? OfAFullBoard : OfASpin;
  const std::size_t stars = CountStars(gainGroups, std::min(numbers, pace.MostStars));
  std::vector<Moment> moments;  // the greatest first
  for (const GainsDisplayModelGroup& group : gainGroups | std::views::reverse) {
    const std::size_t later = moments.size();
    const bool hasNumber = later < numbers, isStar = later < stars;
    const int star = isStar ? static_cast<int>(pace.MostStars - later) : 0;
    const float scale = std::lerp(leastScale, 1.4f, std::clamp(_run->ShareOfToll(group.Gains) / FullShare, 0.0f, 1.0f));
    const float share = hasNumber ? pace.Numbers / static_cast<float>(numbers)
                                  : pace.Coins / static_cast<float>(gainGroups.size() - numbers);
    const float seconds = isStar       ? _starTime
                          : later == 1 ? pace.ToTheGreatest
                                       : std::min(_delayBetweenCoinGainDisplay, share);
    const float stay = later == 0                         ? pace.Greatest
                       : hasNumber && pace.IsSeenTogether ? moments.back().Stay + seconds
                                                          : _displayTime;
    moments.push_back({hasNumber, star, scale * (1 + 0.2f * static_cast<float>(star)), seconds, stay});
  }
  std::ranges::reverse(moments);
  return moments;
}

Task<> GainsDisplayController::DisplayTotalGains(GainGroups gainGroups, TotalGainsOptions options) {
  co_await _popups->MakeWayForTotals();
  if (gainGroups.empty() || IsDestroyed()) co_return;
  const bool isGreat = _jackpotController && _jackpotController->IsGreatSpin();
  const bool isReckoned = IsForReckoning(gainGroups, isGreat);
  const std::vector<Moment> moments = StageGains(gainGroups, isGreat, isReckoned);
  const std::size_t standingOut = CountStandingOut(gainGroups);
  if (!isGreat) PutNumberedInFront(gainGroups, moments);
  if (!isGreat && !isReckoned) ShowHelp(gainGroups.back());
  std::vector<Task<>> displays;
  Rhythm rhythm;
  for (std::size_t index = 0; index < gainGroups.size(); ++index) {
    const GainsDisplayModelGroup& group = gainGroups[index];
    const Moment& moment = moments[index];
    const std::size_t later = gainGroups.size() - 1 - index;
    if (later < standingOut) {
      for (const GainsDisplayModel& model : group.DisplayModels) StoodOut.Invoke(model);
    }
    if (moment.Star > 0) {
      co_await PutInFront(group, /*isGreatest=*/later == 0);
      rhythm = Rhythm();
    } else if (isReckoned && later == 0) {
      co_await _reckoning->Tell(*group.DisplayModels.front().SymbolPosition, /*isAtOnce=*/!isGreat);
    }
    if (IsDestroyed()) break;
    _tutorialGlobalEvents->OnShowCellCoinGainDisplay(group);
    _vibrator->Vibrate(static_cast<int>(index) + 1).Forget();
    PlayNote(index, later, isGreat);
    for (const GainsDisplayModel& model : group.DisplayModels)
      displays.push_back(DisplayGain(model, moment, group.DisplayModels.size() > 1, options));
    co_await rhythm.Wait(options.OverrideGroupWaitTime.value_or(moment.Seconds));
  }
  co_await WhenAll(std::move(displays));
  if (!IsDestroyed()) EndFocus(*_slotMachine);
}

// Each is a step above the one before. A great spin ends on the highest, however few there are.
void GainsDisplayController::PlayNote(std::size_t before, std::size_t later, bool isGreat) const {
  const std::size_t highest = _pitches.size() - 1;
  const std::size_t fromTheTop = highest - std::min(later, highest);
  _coinGainClip.Play2D({.Pitch = _pitches[isGreat ? fromTheTop : std::min(before, fromTheTop)]});
}

Task<> GainsDisplayController::Celebrate() const {
  return _jackpotController ? _jackpotController->TryPlayJackpotEffectOnMachineScreen() : Task<>::CompletedTask();
}

Task<> GainsDisplayController::UntilCelebrated() const {
  return _jackpotController ? _jackpotController->UntilCelebrated() : Task<>::CompletedTask();
}

Task<> GainsDisplayController::DisplayGain(const GainsDisplayModel& model, const Moment& moment, bool isOneOfMany,
                                           const TotalGainsOptions& options) const {
  const Vector2 position = model.GetGainDisplayPosition(*_slotMachine);
  const float cells = isOneOfMany ? 1 : 2;  // that it may cover
  CoinGainDisplay& display = _pool->Spawn(GetNode());
  const Task<> shown = display.Display(position, model.Gains,
                                       {.DisplayTime = options.AutoCollect ? moment.Stay : 0,
                                        .CollectTime = _collectTime,
                                        .IsInAutoSpin = options.IsInAutoSpin,
                                        .Scale = moment.Scale,
                                        .Room = cells * _slotMachine->GetSlotCellYSize(),
                                        .Format = moment.HasNumber ? options.Format : ""});
  if (model.SymbolPosition) {
    ShowPayer(*model.SymbolPosition, display);
  } else if (const Ptr<SpecialItem> relic = _slotMachine->GetRelic(model.InstanceId.value())) {
    relic->PlayPayAnimation();
  }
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
  FocusOn(*_slotMachine, ShowHelp(group));
  co_await GameTime::DelayGameTime(_sparkTime);
}

void GainsDisplayController::PutNumberedInFront(const GainGroups& groups, const std::vector<Moment>& moments) const {
  if (moments.front().HasNumber) return;
  std::vector<Weak<SlotItem>> payers;
  for (std::size_t index = 0; index < groups.size(); ++index) {
    if (!moments[index].HasNumber) continue;
    for (const GainsDisplayModel& gain : groups[index].DisplayModels) {
      if (gain.SymbolPosition)
        payers.emplace_back(_slotMachine->GetSlotItemByIndexPosition(*gain.SymbolPosition).Item());
    }
  }
  FocusOn(*_slotMachine, payers);
}

std::vector<Weak<SlotItem>> GainsDisplayController::ShowHelp(const GainsDisplayModelGroup& group) const {
  constexpr int MostSparks = 16;
  std::vector<Weak<SlotItem>> involved;
  int sparks = 0;
  for (const GainsDisplayModel& gain : group.DisplayModels) {
    if (!gain.SymbolPosition) continue;
    const SlotReelItem& cell = _slotMachine->GetSlotItemByIndexPosition(*gain.SymbolPosition);
    involved.emplace_back(cell.Item());
    for (const GainCredits::Helper& helper : _credits->HelpersOf(gain)) {
      if (++sparks <= MostSparks) SendSpark(helper.Position, cell.GetNode().Position()).Forget();
      if (!helper.Item) continue;
      helper.Item->PlayPayAnimation();
      involved.emplace_back(As<SlotItem>(helper.Item));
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
