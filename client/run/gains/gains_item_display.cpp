#include "client/run/gains/gains_item_display.h"

#include <algorithm>
#include <cmath>

#include "client/run/board/slot_machine.h"
#include "client/state/settings/game_settings.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/model/board/cell_dto.h"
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

// Who takes a little from every cell would hide the whole board behind what was taken.
constexpr float LeastShareTold = 0.2f;

// With as many digits as tell it, up to two: a seventh less is ×0.86.
const char* FormatOf(float value) {
  const auto isWhole = [](float number) { return std::abs(number - std::round(number)) < 0.01f; };
  if (isWhole(value)) return "F0";
  return isWhole(value * 10) ? "F1" : "F2";
}

// Of what the cell would have paid.
float CoinsTaken(const engine::CellGainsDTO& left, float multiplier) {
  const float before = multiplier > 0 ? left.Multipliers / multiplier : 1;
  return std::round(static_cast<float>(left.BaseValue) * before * (1 - multiplier));
}

}  // namespace

Task<> GainsItemDisplay::DisplayGainItem(Kind kind, float value, float delay, float animationSpeed) {
  _add->SetActive(kind == Kind::Added);
  _multiplier->GetNode().SetActive(kind != Kind::Added);
  if (kind == Kind::Added) {
    _addTextTemplate->SetParams((value < 0 ? "" : "+") + FormatNumber(value, FormatOf(value)));
  } else if (kind == Kind::Multiplied) {
    _multiplierTextTemplate->SetParams("×" + FormatNumber(value, FormatOf(value)));
  } else {
    _multiplierTextTemplate->SetParams(FormatNumber(-value, "N0"));
  }
  _multiplier->SetPicture(kind == Kind::Taken ? "tag.wax" : "tag.teal");
  // What a trouble takes is seen at once: the totals follow closely.
  const float delayTime = kind == Kind::Taken ? 0 : _delayTime;
  co_await DelaySeconds(delay + (1 - animationSpeed) * delayTime);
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
                                        GameSettingsController& settings) {
  _gainsItemDisplayPool = pool;
  _slotMachine = slotMachine;
  _settings = settings;
}

void GainsItemDisplayController::DisplayGainItem(const engine::CellDTO& targetCell, bool multiplier, float value) {
  using enum GainsItemDisplay::Kind;
  if (multiplier && value == 1) return;  // nothing has changed
  const auto kind = !multiplier ? Added : value < 1 ? Taken : Multiplied;
  if (kind == Taken) {
    if (1 - value < LeastShareTold) return;
    value = CoinsTaken(targetCell.Gains, value);
    if (value == 0) return;
  }
  const std::optional<engine::SimpleVector2Int> cell = targetCell.Positon;
  if (!cell || !_slotMachine->HasCell(*cell) || _settings->AnimationSpeed() > _speedDisableValue) return;
  KillTweensOf(*_group);
  _group->SetAlpha(1);
  GainsItemDisplay& view = _gainsItemDisplayPool->Spawn(GetNode());
  view.GetNode().SetPosition(_slotMachine->GetSlotIndexPosition(*cell));
  const float scale = _slotMachine->GetSlotCellYSize() / view.GetNode().Size().Y;
  view.GetNode().SetLocalScale({scale, scale, 1});

  const float now = Application::Loop().Seconds(Clock::Real);
  float& start = _lastCellGainTime[{cell->x, cell->y}];
  // What a trouble takes doesn't queue behind a long chain's gains, where nobody would see it.
  start = kind == Taken ? now : std::max(now, start + _delayBeforeShowingTextOnSameCell);
  if (kind == Taken) _lastLossTime = now;
  Show(Ref(&view), kind, value, start - now).Forget();
}

Task<> GainsItemDisplayController::MakeWayForTotals() const {
  constexpr float FadeSeconds = 0.15f;
  constexpr float SecondsToSeeALoss = 0.45f;
  const float seen = Application::Loop().Seconds(Clock::Real) - _lastLossTime;
  if (seen < SecondsToSeeALoss) co_await DelaySeconds(SecondsToSeeALoss - seen);
  if (IsDestroyed()) co_return;
  TweenTo(*_group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.0f, FadeSeconds);
}

Task<> GainsItemDisplayController::Show(Ref<GainsItemDisplay> view, GainsItemDisplay::Kind kind, float value,
                                        float delay) {
  const Hold showing = _isDisplayingGains.Acquire();
  co_await view->DisplayGainItem(kind, value, delay, _settings->AnimationSpeed());
  _gainsItemDisplayPool->Despawn(*view);
}

void GainsItemDisplayController::Describe(Description<GainsItemDisplayController>& type) {
  type.Members<&GainsItemDisplayController::_group, &GainsItemDisplayController::_speedDisableValue,
               &GainsItemDisplayController::_delayBeforeShowingTextOnSameCell>();
}

}  // namespace client
