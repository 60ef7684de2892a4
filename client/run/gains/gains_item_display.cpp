#include "client/run/gains/gains_item_display.h"

#include <algorithm>
#include <cmath>

#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_machine.h"
#include "client/run/board/slot_spin_result.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/time/game_time.h"
#include "engine/dto/board_dto.h"
#include "platform/async/application.h"
#include "platform/motion/animator.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

namespace {

// With as many digits as tell it, up to two: a seventh less is ×0.86.
const char* FormatOf(float value) {
  const auto isWhole = [](float number) { return std::abs(number - std::round(number)) < 0.01f; };
  if (isWhole(value)) return "F0";
  return isWhole(value * 10) ? "F1" : "F2";
}

std::string TextOf(const Headline& headline) {
  switch (headline.Kind) {
    case HeadlineKind::Multiplied:
      return "×" + FormatNumber(headline.Value, FormatOf(headline.Value));
    case HeadlineKind::Added:
    case HeadlineKind::Brought:
      return "+" + FormatNumber(headline.Value, "N0");
    case HeadlineKind::Taken:
      return FormatNumber(headline.Value, "N0");
  }
  return "";
}

}  // namespace

Task<> GainsItemDisplay::DisplayGainItem(const Headline& headline, float delay, float animationSpeed) {
  const bool isAdded = headline.Kind == HeadlineKind::Added;
  _add->SetActive(isAdded);
  _multiplier->GetNode().SetActive(!isAdded);
  (isAdded ? _addTextTemplate : _multiplierTextTemplate)->SetParams(TextOf(headline));
  _multiplier->SetPicture(headline.Kind == HeadlineKind::Taken ? "tag.wax" : "tag.teal");
  co_await DelaySeconds(delay + (1 - animationSpeed) * _delayTime);
  if (IsDestroyed()) co_return;
  const float speed = std::lerp(0.4f, 2.0f, std::clamp(animationSpeed, 0.0f, 1.0f));
  _animator->SetTrigger("StartAnimation");
  _animator->SetSpeed(speed);
  co_await DelaySeconds(_displayTime / speed);
}

void GainsItemDisplay::Describe(Description<GainsItemDisplay>& type) {
  type.Members<&GainsItemDisplay::_displayTime, &GainsItemDisplay::_delayTime, &GainsItemDisplay::_add,
               &GainsItemDisplay::_multiplier, &GainsItemDisplay::_addTextTemplate,
               &GainsItemDisplay::_multiplierTextTemplate, &GainsItemDisplay::_animator>();
}

void GainsItemDisplayController::Inject(Pool<GainsItemDisplay>& pool, SlotMachine& slotMachine,
                                        SpinContext& spinContext, GameSettingsController& settings) {
  _gainsItemDisplayPool = pool;
  _slotMachine = slotMachine;
  _spinContext = spinContext;
  _settings = settings;
}

void GainsItemDisplayController::Awake() {
  const auto choose = [this] {
    const Ptr<const engine::BoardDTO> end = _spinContext->PostSpinBoard();
    _headlines = end ? Headlines(_slotMachine->LastResult()->SpinEvents, *end) : Headlines();
  };
  _slotMachine->SpinStarted.Add(choose).AddTo(UntilDestroyed());
}

void GainsItemDisplayController::DisplayGainItem(const engine::IGameEvent& effect) {
  if (const Ptr<const Headline> headline = _headlines.Of(effect)) DisplayGainItem(*headline);
}

void GainsItemDisplayController::DisplayGainItem(const Headline& headline) {
  if (_settings->AnimationSpeed() > _speedDisableValue) return;
  const bool isOnRelic = headline.Actor && _spinContext->GetEquipment(*headline.Actor);
  const auto cell = headline.Actor ? _spinContext->GetSymbolPosition(*headline.Actor) : headline.Cell;
  if (!isOnRelic && !(cell && _slotMachine->HasCell(*cell))) return;
  if (!isOnRelic) {
    KillTweensOf(*_onCells);
    _onCells->SetAlpha(1);
  }
  GainsItemDisplay& view = _gainsItemDisplayPool->Spawn(isOnRelic ? *_onRelics : _onCells->GetNode());
  view.GetNode().SetPosition(isOnRelic ? _slotMachine->GetRelicPosition(*headline.Actor)
                                       : _slotMachine->GetSlotIndexPosition(*cell));
  const float scale = _slotMachine->GetSlotCellYSize() / view.GetNode().Size().Y;
  view.GetNode().SetLocalScale({scale, scale, 1});

  const float now = Application::Loop().Seconds(Clock::Real);
  float start = now;
  // What somebody takes doesn't queue behind a long chain's gains, where nobody would see it.
  if (!isOnRelic && headline.Kind != HeadlineKind::Taken) {
    float& latest = _lastCellGainTime[{cell->x, cell->y}];
    start = latest = std::max(now, latest + _delayBeforeShowingTextOnSameCell);
  }
  if (!isOnRelic) _latestTime = now;
  Show(Ref(&view), headline, start - now).Forget();
}

Task<> GainsItemDisplayController::MakeWayForTotals() {
  constexpr float FadeSeconds = 0.15f;
  constexpr float SecondsToBeSeen = 0.3f;
  const float seen = Application::Loop().Seconds(Clock::Real) - _latestTime;
  if (seen < SecondsToBeSeen) co_await GameTime::DelayGameTime(SecondsToBeSeen - seen);
  if (IsDestroyed()) co_return;
  TweenTo(*_onCells, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.0f, FadeSeconds);
  for (const Headline& headline : _headlines.WithTotals()) DisplayGainItem(headline);
}

Task<> GainsItemDisplayController::Show(Ref<GainsItemDisplay> view, Headline headline, float delay) {
  const Hold showing = _isDisplayingGains.Acquire();
  co_await view->DisplayGainItem(headline, delay, _settings->AnimationSpeed());
  _gainsItemDisplayPool->Despawn(*view);
}

void GainsItemDisplayController::Describe(Description<GainsItemDisplayController>& type) {
  type.Members<&GainsItemDisplayController::_onCells, &GainsItemDisplayController::_onRelics,
               &GainsItemDisplayController::_speedDisableValue,
               &GainsItemDisplayController::_delayBeforeShowingTextOnSameCell>();
}

}  // namespace client
